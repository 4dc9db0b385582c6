/*
 * Puts together the work that is due in the demo, as one list. A small helper fills in a complete
 * instance with defaults, and the entries spread it first and then override what differs, so the
 * spread has to stay at the top of each entry. The list has two halves: planned work, and
 * follow-ups that point back to a fault report. Dates count in days from today, with negative
 * numbers for the past.
 */
import type { Report, ScheduledInstance } from "../../records.ts";
import { uuidOf } from "../building/uuid-of.ts";
import { at } from "../days.ts";
import { ann, ben, carla, dan, dockTeam, workshopTeam } from "./people.ts";
import { crackedFender, deadPedestal } from "./reports/faults.ts";
import { checkCleats, orderFenders, repairB4, replaceFender, roundOf, tapeOffA12 } from "./work-ids.ts";

/**
 * An entry that overrides nothing is done once, by nobody in particular, is created by ann and
 * does not show as overdue. The change date is set to the start date.
 */
const due = (id: string, schedule: number, startDate: string, dueDate: string): ScheduledInstance => ({
  id,
  schedule,
  startDate,
  dueDate,
  lastModifiedAt: startDate,
  showOverdue: false,
  description: "",
  createdBy: ann,
  oncePer: "onlyOnce",
  teams: [],
  users: [],
});

/**
 * One round for one day, open from 06:00 to 11:00. The list below calls it with index - 2 for 33
 * indexes, so the rounds run from two days ago to 30 days ahead. They all share schedule 1 and
 * differ by the id that roundOf derives from the day.
 */
const round = (days: number): ScheduledInstance => ({
  ...due(roundOf(days), 1, at(days, "06:00"), at(days, "11:00")),
  workflow: 4,
  procedure: 1,
  oncePer: "oncePerTeam",
  frequency: "daily",
  description: "Walk every pontoon before the office opens.",
  teams: [dockTeam],
});

/** Work that comes again and again, planned for a month, so that the demo does not run out of it. */
const planned: ScheduledInstance[] = [
  ...Array.from({ length: 33 }, (_, index) => round(index - 2)),
  {
    ...due(uuidOf("service the pump South"), 2, at(-3, "08:00"), at(2, "17:00")),
    workflow: 2,
    procedure: 2,
    subjectUnitId: 11,
    showOverdue: true,
    description: "Half-yearly service of the fire pump in the south basin.",
    users: [carla],
  },
  {
    ...due(uuidOf("service the wash-down pump"), 3, at(-14, "08:00"), at(-2, "17:00")),
    workflow: 2,
    procedure: 2,
    subjectUnitId: 13,
    showOverdue: true,
    description: "The wash-down pump was noisy last month. Please look at the bearing.",
    teams: [workshopTeam],
  },
  {
    ...due(uuidOf("read the hoist guide"), 4, at(0, "00:00"), at(9, "17:00")),
    workflow: 5,
    procedure: 2,
    oncePer: "oncePerUser",
    description: "Read it again before the lift-out season.",
    users: [ann, ben, dan],
  },
  {
    ...due(uuidOf("dip the tanks"), 5, at(-1, "06:00"), at(5, "18:00")),
    workflow: 7,
    procedure: 1,
    occurrences: 3,
    frequency: "weekly",
    showOverdue: true,
    description: "Dip the tanks three times before the delivery, best in the morning.",
    teams: [dockTeam],
  },
  {
    ...due(uuidOf("spill training"), 6, at(3, "08:00"), at(30, "17:00")),
    workflow: 8,
    procedure: 2,
    oncePer: "oncePerUser",
    showOverdue: true,
    description: "Everybody, once a year.",
    users: [ann, ben, carla, dan],
  },
];

/**
 * Spread this after due, because its showOverdue has to replace the false that due sets. The
 * report's id is renamed to report on the way, and its post is handed on as it is.
 */
const raisedFrom = ({ id: report, post }: Report) => ({ origin: { report, post }, showOverdue: true });

/**
 * Schedule numbers go on from the planned work, which ends at 6. Entries without a workflow are
 * plain tasks told by their description alone; the cleats and the pedestal also name a workflow to
 * fill in. The fender tasks are created by ben, while those for the pedestal keep ann from due.
 */
const actions: ScheduledInstance[] = [
  {
    ...due(replaceFender, 7, at(-1, "09:10"), at(3, "23:59")),
    ...raisedFrom(crackedFender),
    createdBy: ben,
    description: "Replace the cracked fender at berth A12. There are two spares in the boatyard store.",
    users: [carla],
  },
  {
    ...due(checkCleats, 8, at(-1, "09:15"), at(4, "23:59")),
    ...raisedFrom(crackedFender),
    workflow: 1,
    procedure: 3,
    createdBy: ben,
    description: "Check the cleats next to A12 as well and report what you find.",
    teams: [dockTeam],
  },
  {
    ...due(tapeOffA12, 9, at(-1, "09:05"), at(-1, "23:59")),
    ...raisedFrom(crackedFender),
    createdBy: ben,
    description: "Tape off A12 until the new fender is in.",
    users: [dan],
  },
  {
    ...due(orderFenders, 10, at(-1, "09:20"), at(6, "23:59")),
    ...raisedFrom(crackedFender),
    createdBy: ben,
    description: "These were the last two spares. Please order six more of the same size.",
    users: [ann],
  },
  {
    ...due(repairB4, 11, at(-8, "09:30"), at(-8, "23:59")),
    ...raisedFrom(deadPedestal),
    workflow: 3,
    procedure: 3,
    description: "Kittiwake has food in the freezer. Please go there before lunch.",
    teams: [workshopTeam],
  },
  {
    ...due(uuidOf("ask Kittiwake"), 12, at(-8, "15:00"), at(-3, "23:59")),
    ...raisedFrom(deadPedestal),
    description: "Ask the owner of Kittiwake what was spoiled, and write it into the log book.",
    users: [ben],
  },
];

/**
 * 33 rounds and 5 other planned entries come first, then the 6 follow-ups: 44 in all.
 */
export const scheduledInstances = [...planned, ...actions];
