/*
 * Runs the report state and its caches against the browser's own IndexedDB. The tests share one
 * module-level state, so each of them sets what it reads, and the listener added in the second
 * test counts how often a load announces a change.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { openDatabases } from "../../../test/signed-in-device.ts";
import { IDB_issuesWrite } from "../../storage/legacy-db/repositories.ts";
import {
  ReportState,
  Rpts_addChangeListener,
  Rpts_deleteStateData,
  Rpts_loadCaches,
  Rpts_resetState,
} from "./report-state.ts";
import { Rpts_isCompletionMet } from "./unit-report/completion.ts";
import { Rpts_cacheIssues, Rpts_cacheUnitTypes } from "./unit-report/report-caches.ts";
import { newUnitReport } from "./unit-report/test-report.ts";

beforeAll(openDatabases);

test("a reset leaves what is set anew before it is read; the next person finds nothing", () => {
  ReportState.processFlowType.set("units");
  ReportState.report.set(newUnitReport([1]));
  // processFlowType is the one holder set here that a reset does not clear; only the deletion goes
  // through every holder.
  Rpts_resetState();
  const held = () => [ReportState.processFlowType.get(), ReportState.report.get()];
  expect(held()).toEqual(["units", undefined]);
  Rpts_deleteStateData();
  expect(held()).toEqual([undefined, undefined]);
});

test("records that could not be loaded fail when they are read, until they are loaded again", async () => {
  let changes = 0;
  Rpts_addChangeListener(() => {
    changes += 1;
  });
  await IDB_issuesWrite([{ id: 5 }]);
  // With every transaction failing, the load still resolves, and the error comes out only when a
  // cache is read.
  const broken = vi.spyOn(IDBDatabase.prototype, "transaction").mockImplementation(() => {
    throw new Error("closed");
  });
  await Rpts_loadCaches();
  broken.mockRestore();
  expect(Rpts_cacheUnitTypes.get).toThrow("Could not get unitTypes as read from idb failed previously");
  Rpts_resetState();
  expect(Rpts_cacheIssues.get()).toEqual([]);
  await Rpts_loadCaches();
  expect(Rpts_cacheIssues.get()).toEqual([{ id: 5 }]);
  // Each load announces a change, even the failed one, while the reset between them announces
  // none: 2 in all.
  expect(changes).toBe(2);
});

test.each([
  ["allFixed", ["sku_4"], false],
  ["allFixed", ["finish"], true],
  [undefined, ["sku_4"], true],
])("with the rule %s and units in %j the step may be finished: %s", (rule, where, isMet) => {
  const report = newUnitReport([1]);
  const [{ instanceId }] = report.units as [(typeof report.units)[0]];
  // Puts the single unit into the named sections and empties the others, so "allFixed" fails for
  // sku_4 but not for finish.
  for (const section of report.sections)
    section.sectionProducts = where.includes(section.name) ? [instanceId] : [];
  ReportState.report.set(report);
  ReportState.completionType.set(rule);
  expect(Rpts_isCompletionMet()).toBe(isMet);
});
