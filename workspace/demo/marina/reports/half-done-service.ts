/*
 * Sets up a report that is still open, together with the answers given so far. The answers are not
 * part of the report: they form a list of their own and find it by clientId. Every time derives
 * from one startDate, so moving that moves the whole service.
 */
import type { Report, StreamedAnswer } from "../../../records.ts";
import { clientIdOf, report } from "../../building/reports.ts";
import { uuidOf } from "../../building/uuid-of.ts";
import { at } from "../../days.ts";
import { ann, ben, carla } from "../people.ts";
import { units } from "../units.ts";

const id = 10;
const clientId = clientIdOf(id);
const startDate = at(-1, "14:10");
/**
 * The same unit 12 is written out as subjectUnitId in the report. If it were not found, its data
 * and version would be undefined.
 */
const pumpOut = units.find((unit) => unit.id === 12);

/** Carla began it yesterday; whoever signs in as one of the three can go on with it. */
export const halfDoneService: Report = {
  ...report({ id, author: carla, startDate }),
  state: "open",
  workflow: 2,
  workflowVersion: 1,
  procedure: 2,
  status: 20,
  subjectUnitId: 12,
  collaborators: [carla, ann, ben],
  started: {
    clientId,
    startDate,
    procedure: 2,
    workflow: { id: 2, version: 1 },
    flowUnitIds: {},
    reportStatusId: 20,
    subjectUnitId: 12,
    subjectUnitData: pumpOut?.data,
    subjectUnitVersion: pumpOut?.version,
    coordinates: { lat: 50.1483, lon: -5.0612 },
    location: 1,
  },
};

/**
 * Minutes count from the start and become milliseconds: 9 adds 540,000, so a start at 14:10 gives
 * 14:19.
 */
const answer = (
  element: string,
  type: StreamedAnswer["type"],
  value: unknown,
  minutes: number,
): StreamedAnswer => ({
  id: uuidOf(`answer ${element}`),
  report: clientId,
  element,
  type,
  value,
  user: carla,
  timestamp: new Date(Date.parse(startDate) + minutes * 60_000).toISOString(),
  latitude: 50.1483,
  longitude: -5.0612,
  oldAnswer: null,
});

/**
 * Takes the first ten characters of the ISO text, such as 2030-05-07, apart into 2030, 5 and 7.
 * The month counts from 1, unlike in a Date.
 */
const [year = 0, month = 0, day = 0] = startDate.slice(0, 10).split("-").map(Number);

/**
 * In the order of their minutes. The first is marked as generated, at minute 0, with the starting
 * day as its value.
 */
export const streamedAnswers: StreamedAnswer[] = [
  {
    ...answer("pump-next", "datetime", { type: "date", date: { day, month, year } }, 0),
    automaticallyGenerated: true,
  },
  answer("pump-isolated", "confirmation", true, 2),
  answer("pump-condition", "checkbox", ["worn-coupling", "unusual-noise"], 9),
  answer("pump-oil", "yes-no", "yes", 10),
];
