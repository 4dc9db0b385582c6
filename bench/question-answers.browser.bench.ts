/*
 * Measures how the time to answer one question for many selected units at once grows with their
 * number. A visit is started first, and answerTime then opens a new report in it, selects all its
 * units and gives one answer after another. Ten times the units may take at most 15 times as long.
 */
import { test, vi } from "vitest";
import { Util_range } from "../src/base/util/collections.ts";
import { ReportState } from "../src/domain/visits/report-state.ts";
import { openDeviceWithShop, startVisit } from "../src/domain/visits/test-visit.ts";
import { Rpts_selectAnswer } from "../src/domain/visits/unit-report/select-answer.ts";
import {
  flowOf,
  newUnitReport,
  number,
  openUnitReport,
  question,
  toQuestion,
} from "../src/domain/visits/unit-report/test-report.ts";
import { median, reportRatio, timed } from "./measure.ts";

const flow = flowOf(question(1, "numeric", [toQuestion(1, { add: { issues: [5] } })], { issue: 9 }));

/** How long one answer about so many selected units takes, with its saving. */
async function answerTime(selected: number): Promise<number> {
  openUnitReport(7, flow, newUnitReport(Util_range(1, selected)));
  // Must follow openUnitReport, since it selects the units of the report that is open now.
  ReportState.actionUnits.set(ReportState.report.get()!.units);
  const times: number[] = [];
  // Each answer has another value than the one before, so there is a change to save every time.
  for (const value of Util_range(1, 15)) times.push(await timed(() => Rpts_selectAnswer(1, number(value))));
  return median(times);
}

test("an answer for many units at once", async () => {
  vi.spyOn(console, "log").mockImplementation(() => {}); // the runner fetches every record that is logged
  await openDeviceWithShop();
  await startVisit([{ id: 7, type: "report" }]);
  // Not measured: the code is compiled here, so that the run with 50 units, which comes first,
  // does not pay for it.
  await answerTime(500); // warm-up
  const few = await answerTime(50);
  const many = await answerTime(500);
  vi.restoreAllMocks();
  reportRatio("an answer for 500 selected units / for 50", many / few, 15);
});
