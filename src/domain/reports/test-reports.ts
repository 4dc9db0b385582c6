/*
 * Prepares a device for report tests: it signs a person in, stores a workflow with its procedure
 * and statuses, and lets a test give answers or disturb a table. openDeviceWithRound has to come
 * first, since answers and disturbances work on the databases it opens. holdRows and refuseRows
 * each hand back the function that ends their effect, and a test that does not call it leaves the
 * table blocked.
 */
import Dexie from "dexie";
import { acme, ann, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import type { AnswerType, AnswerValues, FlowAnswer } from "../../engine/answer-model.ts";
import { newestAnswers } from "../../engine/answers.ts";
import { section, step } from "../../engine/test-flow.ts";
import { IDB_workflowsWrite } from "../../storage/legacy-db/repositories.ts";
import { DB_handle, procedures, reportStatus } from "../../storage/main-db/main-db.ts";
import type { SyncFlowWorkflow } from "../workflows/flow-workflow.ts";
import { createAnswerBase } from "./new-answers.ts";
import { Flow_getReportAnswers } from "./report-answers.ts";
import { Flow_saveAnswer } from "./save-answer.ts";

/** What a report of these tests runs. It starts sub-tasks of its own kind. */
export const round: SyncFlowWorkflow = {
  id: 4,
  name: "Morning round",
  type: "task",
  numberOfVersions: 3,
  flow: section("root", [
    step("only", [
      { id: "day", type: "datetime", label: "Day", selectType: "date" },
      { id: "machine", type: "unit-select", label: "Machine", unitTypes: [2] },
      { id: "repairs", type: "flow", label: "Repairs", procedure: 5, workflow: 4 },
    ]),
  ]),
};

/** Ann can start the round, under procedure 5. */
export async function openDeviceWithRound(): Promise<void> {
  await openDatabases();
  setSignIn({ status: "complete" }, { customer: acme, user: { ...ann, office: 9 } });
  await IDB_workflowsWrite(new QuietClientLogger(), [round]);
  await procedures().put({ id: 5, name: "Harbour" });
  // The default status is the second row, so code that simply takes the first one gives a
  // different result.
  await reportStatus().bulkPut([
    { id: 1, workflowId: round.id, name: "Closed", isActive: true, isDefault: false },
    { id: 2, workflowId: round.id, name: "New", isActive: true, isDefault: true },
  ]);
}

/** Whether reports are shared from now on. */
export function shareReports(isOn: boolean): void {
  DS_setData("LoggedInAlready", () => ({ featureFlags: isOn ? ["multi-user-reports-v1"] : [] }));
}

export async function giveAnswer<Type extends AnswerType>(
  reportId: string,
  element: string,
  type: Type,
  value: AnswerValues[Type],
): Promise<void> {
  const earlier = await Flow_getReportAnswers(reportId);
  // The newest answer to this element is undefined the first time; later it is the one that the
  // new answer follows.
  const base = createAnswerBase(reportId, { id: element }, newestAnswers(earlier).get(element), earlier);
  await Flow_saveAnswer({ ...base, type, value } as FlowAnswer);
}

/** Keeps everybody from reading the table until the given function is called. */
export function holdRows(name: string): () => Promise<unknown> {
  const table = DB_handle().table(name);
  let release = () => {};
  const pause = new Promise<void>((resolve) => {
    release = resolve;
  });
  const held = DB_handle().transaction("rw", table, async () => {
    // The first request makes the transaction take its lock. As it is "rw", others that want the
    // table queue behind it.
    await table.count();
    // An IndexedDB transaction commits once it has no requests left; waitFor keeps it open until
    // the promise resolves.
    await Dexie.waitFor(pause);
  });
  return () => {
    release();
    // Awaiting this tells the test that the transaction has ended and the lock is gone.
    return held;
  };
}

/** Lets no new row into the table, as when the device is full, until the given function is called. */
export function refuseRows(table: string): () => void {
  const creating = DB_handle().table(table).hook("creating");
  const refuse = () => {
    // An error thrown in Dexie's creating hook makes the insert fail. Changes to existing rows do
    // not pass through this hook.
    throw new Error("no room");
  };
  creating.subscribe(refuse);
  return () => creating.unsubscribe(refuse);
}
