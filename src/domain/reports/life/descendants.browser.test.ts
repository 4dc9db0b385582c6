/*
 * Stores one small tree and an unrelated report, then asks descendantsOf for everything below the
 * root and below one child.
 */
import { beforeAll, expect, test } from "vitest";
import { DB_open, flowReports } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import { descendantsOf } from "./descendants.ts";

beforeAll(DB_open);

test("sub-tasks are found by their parents, also when a clock ran backwards", async () => {
  const report = (id: string, parentClientId: string | null, day: number) =>
    ({
      id,
      parentClientId,
      progenitorClientId: parentClientId && "root",
      startDate: new Date(2026, 0, day),
    }) as FlowReport;
  const root = report("root", null, 1);
  const child = report("child", "root", 3);
  await flowReports().bulkPut([
    root,
    child,
    report("sibling", "root", 4),
    report("grandchild", "child", 2),
    report("other", null, 2),
  ]);
  const idsBelow = async (one: FlowReport) => (await descendantsOf(one)).map(({ id }) => id);
  // The grandchild began on day 2, its parent on day 3. Sorting by date alone would put it first,
  // yet it must follow its parent, and the sibling of day 4 comes last.
  expect(await idsBelow(root)).toEqual(["child", "grandchild", "sibling"]);
  expect(await idsBelow(child)).toEqual(["grandchild"]);
});
