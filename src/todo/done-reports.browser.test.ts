/*
 * Follows one report from the device's own entry to the server's. Both share the client id as
 * their key, so that there is one row at a time, and the test reads it back after each stage.
 */
import { beforeEach, expect, test } from "vitest";
import { ann, openDatabases, setSignIn } from "../../test/signed-in-device.ts";
import { QuietClientLogger } from "../base/log/logger.ts";
import { doneReports } from "../storage/main-db/main-db.ts";
import { Todo_doneReportFromServer, Todo_saveDoneReport } from "./done-reports.ts";

const logger = new QuietClientLogger();

beforeEach(async () => {
  await openDatabases();
  // The own entry is expected to carry the signed-in person as its author.
  setSignIn({ status: "complete" }, { user: ann });
  await doneReports().clear();
});

/**
 * The times 1, 2 and 3 differ so that each number in the stored row shows which date it came from.
 */
const finished = {
  reportClientId: "report",
  title: "Round",
  workflow: { id: 6, name: "Harbour round" },
  startDate: new Date(1),
  endDate: new Date(2),
  scheduledInstance: { id: "instance", dueDate: new Date(3), showOverdue: true, description: "Twice a day" },
};

test("finished work is listed until the server's entry takes its place", async () => {
  // Saved first without title, instance or workflow; the second save is expected to fill them in
  // on the same row.
  await Todo_saveDoneReport(logger, { ...finished, title: null, scheduledInstance: null, workflow: null });
  await Todo_saveDoneReport(logger, finished);
  const own = await doneReports().get("report");
  // The number of the report is expected as -1 and the dates as milliseconds, with isSyncing set.
  expect(own).toMatchObject({
    report: -1,
    title: "Round",
    author: ann.id,
    workflow: 6,
    procedure: -1,
    startDate: 1,
    endDate: 2,
    isSyncing: true,
    scheduledInstance: "instance",
    dueDate: 3,
    description: "Twice a day",
  });

  const fromServer = Todo_doneReportFromServer({
    report: 9,
    clientId: "report",
    author: 2,
    workflow: null,
    startDate: new Date(1),
    endDate: new Date(2),
    scheduledInstance: null,
    dueDate: null,
    actionsCompleted: 2,
  });
  // A missing workflow is expected as -1 and a missing instance as "ad-hoc", the key by which
  // pruning finds such reports. The row's field is spelled actionsCompleated, the server's
  // actionsCompleted.
  expect(fromServer).toMatchObject({
    workflow: -1,
    procedure: -1,
    scheduledInstance: "ad-hoc",
    dueDate: null,
    isSyncing: false,
    actionsCompleated: 2,
  });
  await doneReports().put(fromServer);
  // A late save by the device must leave the server's entry as it is.
  await Todo_saveDoneReport(logger, finished);
  expect(await doneReports().get("report")).toEqual(fromServer);
});
