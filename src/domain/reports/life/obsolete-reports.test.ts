/*
 * Gives obsoleteReports small sets of rows and compares the ids that come back, in the order of
 * the rows. The key of a row becomes its id, and the id "unsent" stands for a report with answers
 * that the server lacks. Dates are written as hours from a fixed limit, negative ones lying before
 * it.
 */
import { expect, test } from "vitest";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import { obsoleteReports } from "./obsolete-reports.ts";

/**
 * Months count from 0, so this is noon on 10 May.
 */
const limit = new Date(2026, 4, 10, 12);
/**
 * For example, hours(-0.02) is 72 seconds before the limit.
 */
const hours = (count: number) => new Date(limit.getTime() + count * 3_600_000);

const shared = { collaborators: { invited: [], accepted: [1] } };
const completed = { status: "completed", completedDate: hours(-24), uploadState: "uploaded" } as const;
const cancelled = { status: "cancelled", cancelledDate: hours(-24) } as const;
const open = { status: "open", completedDate: null } as const;
const sub = { progenitorClientId: "root" };

/**
 * Fields that a case leaves out are undefined, not null. A missing serverId thus means that the
 * server does not have the report.
 */
const row = (id: string, own: Partial<FlowReport>) => ({ id, ...own }) as FlowReport;

test.each<[string, Record<string, Partial<FlowReport>>, string[]]>([
  ["open, its sub-task done long ago", { root: open, sub: { ...sub, ...completed } }, []],
  [
    "sent and done a minute before the limit",
    { root: { ...shared, ...completed, completedDate: hours(-0.02) } },
    ["root"],
  ],
  ["done an hour after the limit", { root: { ...shared, ...completed, completedDate: hours(1) } }, []],
  [
    "done long ago, and never finalised",
    { root: { ...shared, ...completed, uploadState: "pendingFinalisation" } },
    [],
  ],
  ["done long ago, with an unsent answer", { unsent: { ...shared, ...completed } }, []],
  [
    "cancelled, unknown to the server",
    { root: { ...shared, ...cancelled, uploadState: "pendingCancel" } },
    [],
  ],
  [
    "cancelled, and the server knows",
    { root: { ...shared, ...cancelled, uploadState: "uploaded" } },
    ["root"],
  ],
  ["cancelled by its one person", { root: { ...cancelled, uploadState: "pendingCancel" } }, ["root"]],
  [
    "taken from the person",
    { root: { ...shared, status: "unassigned", unassignedDate: hours(-1) } },
    ["root"],
  ],
  ["given back to the person", { root: { ...shared, ...open, unassignedDate: null } }, []],
  [
    "gone, with what was left open below it",
    {
      root: { ...shared, ...completed },
      done: { ...shared, ...sub, ...completed, completedDate: hours(1) },
      left: { ...shared, ...sub, ...open },
      onServer: { ...shared, ...sub, ...open, serverId: 3 },
      ended: { ...shared, ...sub, ...open, serverId: 4, doesNotNeedUpdates: true },
      unsent: { ...shared, ...sub, ...completed },
    },
    ["root", "done", "left", "ended"],
  ],
  [
    "gone already, its sub-tasks not",
    { late: { ...sub, ...completed }, left: { ...sub, ...open } },
    ["late"],
  ],
])("a report %s", (_, rows, obsolete) => {
  const reports = Object.entries(rows).map(([id, own]) => row(id, own));
  // In the case with rows below a root that is gone, the root decides: "done" goes although it
  // ended after the limit, while "onServer" stays because the server may still tell of it, and
  // "unsent" because of its answers. Where the root is not among the rows, a sub-task is judged by
  // its own end, so "late" goes and the open "left" stays.
  expect(obsoleteReports(reports, new Set(["unsent"]), limit)).toEqual(obsolete);
});
