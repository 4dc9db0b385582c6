/*
 * Runs the preparation of stored reports for upload against real browser databases. The tests
 * write rows with the storage functions, let one helper store reports and prepare them, and
 * compare what would be sent. The matching of reports to calendar events is also tested directly,
 * with plain arrays and a spy for its complaints. The reports are cleared before each test, but
 * files, forms, posts and events stay, so a row that one test writes is still there for the tests
 * after it.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { openDatabases } from "../../../test/signed-in-device.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_clear } from "../../storage/legacy-db/raw.ts";
import {
  IDB_calendarEventsWrite,
  IDB_fileWrite,
  IDB_formsWrite,
  IDB_reportsWrite,
} from "../../storage/legacy-db/repositories.ts";
import { flowReports, posts } from "../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../storage/rows/flow-report.ts";
import { Rpts_prepareReportsForUpload } from "./prepare-reports.ts";
import { withPresentEvent } from "./report-event.ts";

beforeAll(openDatabases);
beforeEach(() => IDB_clear(IDB_connection(), "reports"));

/**
 * The event already has an onlineId, so a test that does not replace it never gets to the matching
 * of events. Keys in `own` win even when their value is undefined, which is how a test takes the
 * action list away.
 */
const report = (own: object) => ({
  clientId: "visit",
  location: 7,
  startDate: "2026-01-05T10:00:00.000Z",
  event: { id: "planned", onlineId: 90 } as any,
  reportedActionList: { actionList: 3, reportedActions: [] as unknown[] },
  ...own,
});

async function prepare(...reports: object[]) {
  await IDB_reportsWrite(new QuietClientLogger(), reports as any[]);
  // Going through JSON drops keys that are undefined, so the tests see what a JSON body would
  // carry.
  return (await Rpts_prepareReportsForUpload(new QuietClientLogger())).map(({ reportToSend }) =>
    JSON.parse(JSON.stringify(reportToSend)),
  );
}

test("pictures go by their names, those without one not at all", async () => {
  // File 9, which the data below also mentions, is deliberately not written: its number must
  // vanish from lists of pictures.
  await IDB_fileWrite({ fileId: 1, fileName: "one.png" });
  // Question 11 is a picture in form 1 and a number in form 2, so the same answer 1 becomes
  // "one.png" in the first and stays 1 in the second. Form 3 is not stored at all.
  await IDB_formsWrite([
    {
      id: 1,
      locations: [],
      questions: [
        { id: 11, type: "image", label: "Gate" },
        { id: 12, type: "text", label: "Remarks" },
      ],
    },
    { id: 2, locations: [], questions: [{ id: 11, type: "number", label: "Locks" }] },
  ]);
  const entries = [
    { question: 11, answer: 1 },
    { question: 12, answer: 1 },
  ];
  // The empty first entry must be dropped, not sent as null.
  const reportedActions = [
    null,
    {
      action: 4,
      reportResults: [
        { type: "location-form", form: 1, results: entries },
        { type: "location-form", form: 2, results: entries },
        { type: "unit-form", form: 3, results: entries },
        {
          type: "unit-issue",
          unit: 5,
          results: [{ issue: { id: 2, images: [1, 9] }, fix: { images: [9] } }],
        },
        { type: "location-issue", results: [{ issue: { id: 2, images: [] } }] },
      ],
    },
  ];
  // The last answer names question 12 of form 3. That alone marks the question as a picture, so
  // its answer 1 in the unit form becomes a name too.
  const answers = [
    { label: "Photos", value: { type: "pendingPhotos", value: [9, 1] } },
    { label: "Text", value: { type: "string", value: "fine" } },
    {
      label: "A question that is no longer asked",
      value: { type: "pendingPhotos", value: [1] },
      activityIds: { activity: 4, form: { id: 3, question: 12 } },
    },
  ];
  const [sent] = await prepare(report({ answers, reportedActionList: { actionList: 3, reportedActions } }));
  expect(sent).toEqual({
    clientId: "visit",
    createPost: true,
    location: 7,
    event: 90,
    startDate: "2026-01-05T10:00:00.000Z",
    answers: [
      { label: "Photos", value: { type: "photos", value: ["one.png"] } },
      answers[1],
      { ...answers[2], value: { type: "photos", value: ["one.png"] } },
    ],
    reportedActionList: {
      actionList: 3,
      reportedActions: [
        {
          action: 4,
          reportResults: [
            { type: "location-form", form: 1, results: [{ question: 11, answer: "one.png" }, entries[1]] },
            { type: "location-form", form: 2, results: entries },
            { type: "unit-form", form: 3, results: [entries[0], { question: 12, answer: "one.png" }] },
            {
              type: "unit-issue",
              unit: 5,
              results: [{ issue: { id: 2, images: ["one.png"] }, fix: { images: [] } }],
            },
            { type: "location-issue", results: [{ issue: { id: 2, images: [] } }] },
          ],
        },
      ],
    },
  });
});

test("a report takes its post along, and keeps none of the others when it cannot be prepared", async () => {
  await posts().put({
    id: "p",
    contentType: "report",
    status: "pendingReportUpload",
    reportClientId: "b",
  } as any);
  await flowReports().put({ id: "open", status: "open" } as FlowReport);
  // One report for each way out: "sent" is already uploaded, "open" is held back, "broken" throws
  // for want of an action list, and "b" alone is prepared.
  const sent = await prepare(
    report({ clientId: "sent", uploaded: true }),
    report({ clientId: "open" }),
    report({ clientId: "broken", reportedActionList: undefined }),
    report({ clientId: "b", title: "Round" }),
  );
  expect(sent).toMatchObject([{ clientId: "b", title: "Round", createPost: false, post: { id: "p" } }]);
});

/**
 * Location 7 and template 3 equal the location and the action list of the default report, so these
 * events fit it unless a case changes one of them.
 */
const event = (id: string, own = {}) =>
  ({ id, location: 7, template: 3, startDate: "2026-01-01", ...own }) as any;

test.each<[string, object, found: unknown]>([
  ["its own event, sent meanwhile", { event: event("a") }, { id: "a", onlineId: 1 }],
  ["of two events that fit, the one of the day", { event: null }, { id: "b" }],
  ["another one for an event that is gone", { event: event("gone") }, { id: "b" }],
  ["none at another location", { event: null, location: 8 }, null],
])("a report without an event on the server gets %s", (_, own, found) => {
  // The times have no zone and so are read as local: report and event "b" fall on the same day
  // wherever the test runs. Event "a" comes first in the list but is four days earlier, so picking
  // "b" proves that the day counts.
  const events = [event("a", { onlineId: 1 }), event("b", { startDate: new Date("2026-01-05T11:00:00") })];
  const complain = vi.fn();
  const repaired = withPresentEvent(report({ startDate: "2026-01-05T10:00:00", ...own }), events, complain);
  if (found) expect(repaired.event).toMatchObject(found);
  else expect(repaired.event).toBeNull();
});

test("a report whose event has just been sent is sent with its id", async () => {
  // The report's own copy of the event has just an id. The number 91 can come from the stored row
  // alone.
  await IDB_calendarEventsWrite([event("planned", { onlineId: 91 })]);
  expect(await prepare(report({ event: { id: "planned" } }))).toMatchObject([{ event: 91 }]);
});
