import type { FlowAnswer } from "../../engine/answer-model.ts";
import { flowAnswers } from "../../storage/main-db/main-db.ts";

/** Every answer of a report, in the order of their ids. */
export function Flow_getReportAnswers(report: string): Promise<FlowAnswer[]> {
  return flowAnswers().where({ report }).toArray();
}
