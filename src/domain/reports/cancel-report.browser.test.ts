/*
 * Runs the cancelling of reports against real browser tables and reads back what is left in them.
 * The tests follow the three things it touches: the report with its descendants, the queued files
 * of those reports, and a finished report that must not change. Each stores its own reports first,
 * then cancels by id and compares rows.
 */
import { beforeAll, expect, test } from "vitest";
import { openDatabases } from "../../../test/signed-in-device.ts";
import { statusOf, store } from "../../../test/uploading-device.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { uploads } from "../../storage/device-db/device-db.ts";
import { flowReports } from "../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../storage/rows/flow-report.ts";
import { Flow_cancelReport } from "./cancel-report.ts";
import { Flow_getDescendantReports } from "./sub-tasks.ts";

// The databases are opened once, so rows outlast a test. The first test reads the whole report
// table and therefore has to run before the others add theirs.
beforeAll(openDatabases);

test("a report is cancelled with everything below it, and the server hears of it once", async () => {
  const report = (id: string, parentClientId: string | null) => {
    const progenitorClientId = parentClientId && "root";
    return { id, parentClientId, progenitorClientId, status: "open", uploadState: "uploaded" } as FlowReport;
  };
  const root = report("root", null);
  const sibling = report("sibling", "root");
  await flowReports().bulkPut([root, report("child", "root"), report("grandchild", "child"), sibling]);
  // An unknown id only logs a warning; the call must not throw.
  await Flow_cancelReport("gone");
  await Flow_cancelReport("child");

  // Rows come in key order: child, grandchild, root, sibling.
  const [child, grandchild, ...others] = await flowReports().orderBy(":id").toArray();
  expect(child).toMatchObject({ status: "cancelled", uploadState: "pendingCancel" });
  const { cancelledDate } = child!;
  // Only the report named in the call turns to `pendingCancel`. The one below keeps its upload
  // state, but shares the date, which is taken once for both.
  expect(grandchild).toMatchObject({ status: "cancelled", uploadState: "uploaded", cancelledDate });
  expect(others).toEqual([root, sibling]);
  expect(await Flow_getDescendantReports(new QuietClientLogger(), "gone")).toBeNull();
});

test("files of a cancelled report leave the queue, those of a shared one once the server agrees", async () => {
  const open = { status: "open", parentClientId: null, progenitorClientId: null } as FlowReport;
  const shared = { ...open, id: "shared", collaborators: { invited: [], accepted: [1] } };
  await flowReports().bulkPut([{ ...open, id: "own" }, shared]);
  await store("waiting", { groupId: "own" });
  // A file already being sent keeps its row and is marked cancelled, whereas the waiting one is
  // removed.
  await store("on its way", { groupId: "own", status: "UploadUploadingFile" });
  await store("right", { groupId: "another" });
  await store("with colleagues", { groupId: "shared" });
  await Flow_cancelReport("own");
  // Its collaborators send this report down the other branch, which releases files instead of
  // cancelling them.
  await Flow_cancelReport("shared");
  expect(await uploads().toCollection().primaryKeys()).toEqual(["on its way", "right", "with colleagues"]);
  expect(await statusOf("on its way")).toBe("UploadCancelled");
  expect(await statusOf("with colleagues")).toBe("UploadPendingSendFileMeta");
});

test("a finished report stays finished", async () => {
  // Being completed protects a report only when it has no parent, as here; a completed sub-task
  // can still be cancelled.
  const finished = { id: "finished", status: "completed", uploadState: "pendingUpload" } as FlowReport;
  await flowReports().put(finished);
  await Flow_cancelReport("finished");
  expect(await flowReports().get("finished")).toEqual(finished);
});
