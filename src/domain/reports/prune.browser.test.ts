/*
 * Runs the pruning once over four finished reports, each with one answer, and checks that both
 * tables keep the same two.
 */
import { beforeAll, expect, test } from "vitest";
import { answer } from "../../engine/test-flow.ts";
import { deviceDBInitialise } from "../../storage/device-db/device-db.ts";
import { DB_open, flowAnswers, flowReports } from "../../storage/main-db/main-db.ts";
import { Flow_reportsPrune } from "./prune.ts";

beforeAll(() => {
  DB_open();
  deviceDBInitialise();
});

test("reports go with their answers two days after their end, unless an answer waits that the server may take", async () => {
  // Months count from zero, so this is 10 May at noon and the limit is 8 May at noon: "old" ended
  // a minute before it, "recent" an hour after.
  const now = new Date(2026, 4, 10, 12);
  const done = (id: string, completedDate: Date) => ({
    ...{ id, completedDate, status: "completed", uploadState: "uploaded" },
    collaborators: { invited: [], accepted: [1] },
  });
  // "waits" and "ended" have the same end and a pending answer each; only doesNotNeedUpdates lets
  // the second go.
  await flowReports().bulkPut([
    done("old", new Date(2026, 4, 8, 11, 59)),
    done("recent", new Date(2026, 4, 8, 13)),
    done("waits", new Date(2026, 3, 1)),
    { ...done("ended", new Date(2026, 3, 1)), doesNotNeedUpdates: true },
  ] as any);
  // The answer takes the report's id as its own, so one list of keys fits both tables.
  const ofReport = (report: string, uploadState: "pendingUpload" | "uploaded") =>
    answer("a", "number", 1, 1, { id: report, report, uploadState });
  await flowAnswers().bulkPut([
    ofReport("old", "uploaded"),
    ofReport("recent", "uploaded"),
    ofReport("waits", "pendingUpload"),
    ofReport("ended", "pendingUpload"),
  ]);
  await Flow_reportsPrune({ now });
  const kept = ["recent", "waits"];
  expect(await flowReports().toCollection().primaryKeys()).toEqual(kept);
  expect(await flowAnswers().toCollection().primaryKeys()).toEqual(kept);
});
