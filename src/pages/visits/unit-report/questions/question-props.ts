import { tellFailure } from "../../../../app-core/ui/tell-failure.ts";
import type { GivenAnswer } from "../../../../domain/visits/unit-report/process-flow/routes.ts";
import type { ReportLocation } from "../../../../domain/visits/unit-report/report-location.ts";
import { Rpts_selectAnswer } from "../../../../domain/visits/unit-report/select-answer.ts";
import type { ProcessFlowAnswer, ProcessFlowQuestion } from "../../../../storage/rows/process-flow.ts";
import type { UnitInstance } from "../../../../storage/rows/unit-report.ts";

/** What the answer will be about. */
export type PF_SelectedItems =
  { type: "units"; actionUnits: UnitInstance[] } | { type: "location"; location?: ReportLocation };

export type ProcessFlowQuestionProps = {
  question: ProcessFlowQuestion;
  /** Given earlier, when the person has come back to the question. */
  answer: ProcessFlowAnswer | null;
  draft?: string;
  selectedItems: PF_SelectedItems;
  /** Keeps a readable copy for the office. */
  exhaustiveAnswerWrite: (value: { type: string; value: unknown }) => Promise<void>;
};

/** Gives the answer, and then its readable copy. A second tap gives neither. */
export async function giveAnswer(
  { question, exhaustiveAnswerWrite }: Pick<ProcessFlowQuestionProps, "question" | "exhaustiveAnswerWrite">,
  answer: GivenAnswer,
  copy: { type: string; value: unknown },
): Promise<void> {
  await tellFailure(async () => {
    if (await Rpts_selectAnswer(question.id, answer)) await exhaustiveAnswerWrite(copy);
  });
}
