import { beforeAll, expect, test } from "vitest";
import { openDatabases } from "../../../test/signed-in-device.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { flowReports } from "../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../storage/rows/flow-report.ts";
import { Flow_cancelReport } from "./cancel-report.ts";
import { Flow_getDescendantReports } from "./sub-tasks.ts";

beforeAll(openDatabases);

test("a report is cancelled with everything below it, and the server hears of it once", async () => {
  const report = (id: string, parentClientId: string | null) => {
    const progenitorClientId = parentClientId && "root";
    return { id, parentClientId, progenitorClientId, status: "open", uploadState: "uploaded" } as FlowReport;
  };
  const root = report("root", null);
  const sibling = report("sibling", "root");
  await flowReports().bulkPut([root, report("child", "root"), report("grandchild", "child"), sibling]);
  await Flow_cancelReport("gone");
  await Flow_cancelReport("child");

  const [child, grandchild, ...others] = await flowReports().orderBy(":id").toArray();
  expect(child).toMatchObject({ status: "cancelled", uploadState: "pendingCancel" });
  const { cancelledDate } = child!;
  expect(grandchild).toMatchObject({ status: "cancelled", uploadState: "uploaded", cancelledDate });
  expect(others).toEqual([root, sibling]);
  expect(await Flow_getDescendantReports(new QuietClientLogger(), "gone")).toBeNull();
});

test("a finished report stays finished", async () => {
  const finished = { id: "finished", status: "completed", uploadState: "pendingUpload" } as FlowReport;
  await flowReports().put(finished);
  await Flow_cancelReport("finished");
  expect(await flowReports().get("finished")).toEqual(finished);
});
