/*
 * Assembles the whole seed of one bakery from the records that the neighbouring files define. The
 * people, units, workflows and pictures are built once when the modules load and are shared by
 * each seed that the function returns. The locations and the thirty scheduled openings are made
 * anew on each call, for the day offsets 0 to 29.
 */
import type { ScheduledInstance } from "../../records.ts";
import type { Seed } from "../../workspace.ts";
import { statusesOf } from "../building/flows.ts";
import { uuidOf } from "../building/uuid-of.ts";
import { at } from "../days.ts";
import { people, rosa, teams } from "./people.ts";
import { coldRoomPicture, ovenPicture } from "./pictures.ts";
import { units, unitTypes } from "./units.ts";
import { openUp, procedures, workflows } from "./workflows.ts";

/**
 * The id is hashed from the first ten characters of the noon time, so the same day gives the same
 * id however often the seed is built. All thirty share the same lastModifiedAt, because that one
 * does not depend on the day.
 */
const opening = (days: number): ScheduledInstance => ({
  id: uuidOf(`opening ${at(days, "12:00").slice(0, 10)}`),
  schedule: 1,
  workflow: openUp.id,
  procedure: 1,
  startDate: at(days, "03:00"),
  dueDate: at(days, "23:00"),
  lastModifiedAt: at(-1, "12:00"),
  frequency: "daily",
  oncePer: "onlyOnce",
  showOverdue: false,
  description: "Whoever is first unlocks the flour store, too.",
  createdBy: rosa,
  teams: teams.map(({ id }) => id),
  users: [],
});

/** A small place where everybody fills in reports alone: the server has no reports for several people. */
export const bakery = (): Seed => ({
  slug: "thistledown",
  name: "Thistledown Bakery",
  customerId: 103,
  features: ["workflow.versions", "workflow.unitSubjectType"],
  preferences: [{ type: "location", data: { single: true } }],
  people,
  teams,
  unitTypes,
  units,
  workflows,
  procedures,
  reportStatuses: statusesOf(workflows),
  files: [ovenPicture, coldRoomPicture],
  scheduledInstances: Array.from({ length: 30 }, (_, days) => opening(days)),
  locations: [
    {
      id: 1,
      name: "Thistledown Bakery",
      address1: "7 Mill Street",
      address2: "",
      city: "Ludford",
      postCode: "SY8 1BE",
      state: "Shropshire",
      country: 1,
      type: "Site",
      xCoord: 52.3676,
      yCoord: -2.7181,
      localId: "",
    },
  ],
});
