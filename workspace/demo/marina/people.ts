/*
 * Defines the marina's two teams and four people, together with the numeric ids by which reports,
 * posts, comments and notifications name them. What all four share is spread into each person
 * first, and the fields after it make the difference.
 */
import type { Seed } from "../../workspace.ts";

/**
 * Use these constants instead of bare numbers: a team and a person can have the same number, as
 * dockTeam and ann do.
 */
export const [dockTeam, workshopTeam] = [1, 2];
export const [ann, ben, carla, dan] = [1, 2, 3, 4];

export const teams = [
  { id: dockTeam, name: "Dock" },
  { id: workshopTeam, name: "Workshop" },
];
/**
 * The cast promises the compiler two entries but checks nothing. The names go by position, so Dock
 * must stay first in teams.
 */
const [dock, workshop] = teams as [(typeof teams)[0], (typeof teams)[0]];

/**
 * Spread before a person's own fields, so any of these can be overridden for one person.
 */
const everyone = { office: 1, officeName: "Saltmarsh Marina", country: "United Kingdom", password: "demo" };

export const people: Seed["people"] = [
  {
    ...everyone,
    id: ann,
    name: "Ann Lee",
    nickname: "Ann",
    jobTitle: "Marina manager",
    profileCircleColor: "purple",
    teams,
    administratedTeams: [{ id: dockTeam }, { id: workshopTeam }],
    privs: {
      app: ["manageLocations", "planner", "gamification", "recommendation", "addLocations", "smartData"],
    },
    prefs: { audio_theme: "bright", vibrate: "on" },
    totalPoints: 940,
  },
  {
    ...everyone,
    id: ben,
    name: "Ben Okafor",
    nickname: "Ben",
    jobTitle: "Dockmaster",
    profileCircleColor: "blue",
    teams: [dock],
    privs: { app: ["gamification", "recommendation"] },
    totalPoints: 1310,
  },
  {
    ...everyone,
    id: carla,
    name: "Carla Mendes",
    nickname: "Carla",
    jobTitle: "Engineer",
    profileCircleColor: "green",
    teams: [workshop],
    privs: { app: ["gamification", "recommendation"] },
    totalPoints: 1720,
  },
  {
    ...everyone,
    id: dan,
    name: "Dan Price",
    nickname: "Danny",
    jobTitle: "Seasonal dockhand",
    profileCircleColor: "orange",
    teams: [dock],
    totalPoints: 85,
  },
];
