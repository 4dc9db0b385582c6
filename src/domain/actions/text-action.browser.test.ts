/*
 * Runs a text action from start to finish against real device tables and the real route history,
 * with only the sync replaced. The start helper opens the action and reads the new report's id out
 * of the route, as the page would get it. The tests cover resuming, the order of answers, the
 * rollback when a write fails, and the navigation afterwards.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { acme, ann, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { hashHistory } from "../../router/history.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { doneReports, flowActionReports, flowAnswers } from "../../storage/main-db/main-db.ts";
import { giveAnswer, refuseRows } from "../reports/test-reports.ts";
import type { ScheduledInstanceView } from "../todo/scheduled-instances.ts";
import { Flow_actionReportDone } from "./finish-text-action.ts";
import { Flow_startActionReport } from "./start-text-action.ts";

/**
 * The origin decides where finishing leads, and the first team is the one the work is listed for.
 */
const instance = {
  id: "oil",
  description: "Oil the gate",
  dueDate: new Date(2030, 2, 5),
  showOverdue: true,
  origin: { report: 57 },
  teams: [{ id: 4, name: "Dock" }],
} as ScheduledInstanceView;
const sync = async () => {};

beforeAll(async () => {
  await openDatabases();
  setSignIn({ status: "complete" }, { customer: acme, user: ann });
});
// All tests use the same action id, so an open report left by one would be resumed by the next.
beforeEach(() =>
  Promise.all([flowActionReports(), flowAnswers(), doneReports()].map((table) => table.clear())),
);

/** Gives the report that the action opens, and the ids of what it asks. */
async function start(action = instance) {
  await Flow_startActionReport(action, "en-GB");
  // The id is the part of the route after the action's own id, up to any query.
  const [, reportId = ""] = /\/flow\/action\/execute\/oil\/([^?]+)/.exec(hashHistory.current()) ?? [];
  const { flow } = (await flowActionReports().get(reportId))!;
  // Relies on the order in which the flow is built: comment, then files. The photo element is left
  // out.
  const [comment, files] = flow.steps[0]!.elements.map(({ id }) => id);
  return { reportId, flow, comment: comment!, files: files! };
}

test("an action that was begun goes on as it says now, and one that is done begins anew", async () => {
  const { reportId, comment } = await start();
  const changed = await start({ ...instance, description: "Paint the gate" });
  // The same report and comment ids with a new label show that the report was resumed and not
  // replaced.
  expect(changed).toMatchObject({ reportId, comment, flow: { steps: [{ label: "Paint the gate" }] } });
  await Flow_actionReportDone(reportId, { sync });
  expect((await start()).reportId).not.toBe(reportId);
});

test("an action is done with its comment first, and listed as done before anything is sent", async () => {
  const { reportId, flow, comment, files } = await start();
  // The files are answered before the comment, so the order expected below can only come from the
  // flow.
  await giveAnswer(reportId, files, "files-select", ["photo"]);
  await giveAnswer(reportId, comment, "text-capture", "Fixed");
  await giveAnswer(reportId, flow.id, "section", "completed");
  const listed: unknown[] = [];
  // Copies the done list at the moment when sending would begin, which shows that the row was
  // there by then.
  await Flow_actionReportDone(reportId, {
    sync: async () => void listed.push(...(await doneReports().toArray())),
  });
  const { completedDate, answers } = (await flowActionReports().get(reportId))!;
  expect(answers!.map(({ value }) => value.value)).toEqual(["Fixed", ["photo"]]);
  expect(listed).toMatchObject([
    {
      clientId: reportId,
      scheduledInstance: "oil",
      origin: 57,
      teamDoneFor: 4,
      endDate: completedDate!.getTime(),
    },
  ]);
  expect(hashHistory.current()).toBe("/report/57/action/oil");
  expect(await DB_lookup("todoPageTab").get()).toBe("done");
});

test("an action that cannot be listed as done stays open", async () => {
  const { reportId } = await start();
  const allowRows = refuseRows("doneReports");
  await expect(Flow_actionReportDone(reportId, { sync })).rejects.toThrow("no room");
  allowRows();
  // The completed row is written before the refused one, so an open status proves that the first
  // write was undone.
  expect((await flowActionReports().get(reportId))!.status).toBe("open");
});

test("whoever goes elsewhere while an action is sent stays there", async () => {
  const { reportId } = await start();
  // The route changes during the sync, so the navigation that would follow must not take place.
  await Flow_actionReportDone(reportId, { sync: async () => hashHistory.push("/search") });
  expect(hashHistory.current()).toBe("/search");
});
