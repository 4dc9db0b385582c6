/*
 * Finds the route that matches the answer and turns its next into updated units and, for a new
 * section or the end, an updated report. After a plain question there is no report in the result:
 * the longer trails are then only in actionUnits.
 */
import { Util_unexpected } from "../../../../base/util/errors.ts";
import type { ProcessFlow } from "../../../../storage/rows/process-flow.ts";
import type { UnitInstance, UnitReport } from "../../../../storage/rows/unit-report.ts";
import { type GivenAnswer, routeOf } from "./routes.ts";
import { PF_finishUnits, PF_moveUnitsToSection } from "./sections.ts";
import { PF_appendQuestion } from "./trail.ts";

export type NextStepResult =
  | { type: "question"; actionUnits: UnitInstance[]; report?: undefined }
  | { type: "new-section" | "end-of-process"; actionUnits: UnitInstance[]; report: UnitReport };

/** Where the answered units go on. */
export function PF_nextStep(
  flow: ProcessFlow,
  report: UnitReport,
  units: readonly UnitInstance[],
  questionId: number,
  answer: GivenAnswer,
): NextStepResult {
  const { next } = routeOf(flow, questionId, answer);
  switch (next?.type) {
    case "question": {
      const actionUnits = units.map((unit) => ({
        ...unit,
        processFlow: PF_appendQuestion(next, unit.processFlow),
      }));
      return { type: next.type, actionUnits };
    }
    case "new-section":
      return { type: next.type, ...PF_moveUnitsToSection(next, report, units) };
    case "end-of-process":
      // Nothing more is asked about these units, so actionUnits is empty and their last state is
      // only in the report.
      return { type: next.type, actionUnits: [], report: PF_finishUnits(units, report) };
    // A route without a next also ends here, as routeOf throws only when no route matches.
    default:
      return Util_unexpected(next);
  }
}
