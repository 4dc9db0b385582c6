/*
 * Compares opening a report of 5,000 answers through Flow_getFullReport with the least work that
 * could do it: reading the same rows from a bare storage and evaluating them once. The rows are
 * written to both storages before anything is timed. The two ways then take turns, so that a slow
 * spell of the machine touches both, and the test fails when the median of the full way is more
 * than 1.5 times that of the bare one.
 */
import { test, vi } from "vitest";
import { createLogger } from "../src/base/log/create-logger.ts";
import { Flow_getFullReport } from "../src/domain/reports/load-report.ts";
import type { SyncFlowWorkflow } from "../src/domain/workflows/flow-workflow.ts";
import type { FlowAnswer } from "../src/engine/answer-model.ts";
import { Flow_sectionSummary } from "../src/engine/summary.ts";
import { answer, section, start, step } from "../src/engine/test-flow.ts";
import { IDB_workflowsWrite } from "../src/storage/legacy-db/repositories.ts";
import { flowAnswers, flowReports } from "../src/storage/main-db/main-db.ts";
import type { FlowReport } from "../src/storage/rows/flow-report.ts";
import { openDatabases } from "../test/signed-in-device.ts";
import { answerOf, openBareStorage, writeRows } from "./bare-storage.ts";
import { median, reportRatio, timed } from "./measure.ts";

const rounds = 31;
const elements = 500;
const answersEach = 10;

/**
 * Has 500 / 10 = 50 steps of ten elements each: page 49 with place 9 gives element-499, the last
 * id. The id 4 is the one that the report below refers to.
 */
const workflow: SyncFlowWorkflow = {
  id: 4,
  name: "Inspection",
  type: "task",
  numberOfVersions: 1,
  flow: section(
    "root",
    Array.from({ length: elements / 10 }, (_, page) =>
      step(
        `step-${page}`,
        Array.from({ length: 10 }, (_, place) => ({
          id: `element-${page * 10 + place}`,
          type: "number",
          label: "Pressure",
        })),
      ),
    ),
  ),
};

const report = {
  id: "report",
  status: "open",
  startDate: start,
  workflow: { id: 4, version: 1 },
  procedure: { id: 5, name: "Harbour" },
  subjectUnitId: null,
  parentClientId: null,
} as FlowReport;

/**
 * The remainder spreads the answers evenly: element-0 gets the answers 0, 500, 1000 and so on up
 * to 4500, ten in all.
 */
const answers = Array.from(
  { length: elements * answersEach },
  (_, index): FlowAnswer =>
    answer(`element-${index % elements}`, "number", index, index, {
      id: `answer-${index}`,
      uploadState: "uploaded",
    }),
);

test("a long report opens about as fast as its rows are read and evaluated", async () => {
  const silenced = vi.spyOn(console, "log").mockImplementation(() => {});
  await openDatabases();
  const logger = createLogger("bench");
  await IDB_workflowsWrite(logger, [workflow]);
  await flowReports().put(report);
  await flowAnswers().bulkPut(answers);
  const bare = await openBareStorage([flowReports(), flowAnswers()]);
  await writeRows(bare, { flowReports: [report], flowAnswers: answers });

  // Both requests are made before the first await, so they share one transaction while it is still
  // active.
  const readBare = async () => {
    const stores = bare.transaction(["flowReports", "flowAnswers"]);
    const row = answerOf<FlowReport>(stores.objectStore("flowReports").get("report"));
    const ofReport = stores.objectStore("flowAnswers").index("report");
    const rows = await answerOf<FlowAnswer[]>(ofReport.getAll("report"));
    // The summary is thrown away. It is made so that the bare time includes evaluating the
    // answers, not just reading them.
    Flow_sectionSummary(workflow.flow, rows, (await row).startDate, {}, () => false);
  };
  const times = { bare: [] as number[], full: [] as number[] };
  for (let round = 0; round < rounds; round++) {
    times.bare.push(await timed(readBare));
    times.full.push(await timed(() => Flow_getFullReport(logger, "report")));
  }
  // Restored before the medians are printed, or they would be silenced too.
  silenced.mockRestore();
  console.log("medians in ms", { bare: median(times.bare), full: median(times.full) });
  reportRatio("opening a report of 5,000 answers", median(times.full) / median(times.bare), 1.5);
});
