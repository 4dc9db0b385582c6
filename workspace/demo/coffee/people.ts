/*
 * Lists the people of the coffee demo with their teams, rights and places. Shared fields come from
 * one object that is spread first, so an entry could replace them. The customers are split between
 * the two technicians, who both have the depot, 1, as well; the trainee's places are part of the
 * second technician's.
 */
import type { Seed } from "../../workspace.ts";

/**
 * Named ids, so that visits can refer to their author without a lookup.
 */
export const [grace, hugo, ines, jack] = [1, 2, 3, 4];

export const teams = [
  { id: 1, name: "North round" },
  { id: 2, name: "South round" },
];
/**
 * The cast tells the compiler that both teams exist; nothing checks it at run time, so teams needs
 * at least two entries.
 */
const [north, south] = teams as [(typeof teams)[0], (typeof teams)[0]];

const everyone = { office: 1, officeName: "Millbrook depot", country: "United Kingdom", password: "demo" };

export const people: Seed["people"] = [
  {
    ...everyone,
    id: grace,
    name: "Grace Turner",
    nickname: "Grace",
    jobTitle: "Service manager",
    profileCircleColor: "pink",
    teams,
    administratedTeams: [{ id: 1 }, { id: 2 }],
    privs: {
      app: ["manageLocations", "planner", "gamification", "recommendation", "addLocations", "smartData"],
    },
    totalPoints: 2130,
  },
  {
    ...everyone,
    id: hugo,
    name: "Hugo Lindqvist",
    nickname: "Hugo",
    jobTitle: "Technician",
    profileCircleColor: "green",
    teams: [north],
    privs: { app: ["planner", "gamification"] },
    totalPoints: 3240,
    locations: [1, 2, 3, 4, 5, 6],
  },
  {
    ...everyone,
    id: ines,
    name: "Ines Duarte",
    nickname: "Ines",
    jobTitle: "Technician",
    profileCircleColor: "red",
    teams: [south],
    privs: { app: ["planner", "gamification"] },
    totalPoints: 2980,
    locations: [1, 7, 8, 9, 10, 11, 12],
  },
  {
    ...everyone,
    id: jack,
    name: "Jack Moss",
    nickname: "Jacko",
    jobTitle: "Trainee",
    // Signs in with the account of the agency that sent him.
    isThirdPartyAccount: true,
    profileCircleColor: "blue",
    teams: [south],
    totalPoints: 60,
    locations: [1, 7, 8],
  },
];
