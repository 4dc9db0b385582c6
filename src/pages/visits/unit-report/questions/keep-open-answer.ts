import { useEffect, useRef, useState } from "react";
import { tellFailure } from "../../../../app-core/ui/tell-failure.ts";
import { PF_currentTrail } from "../../../../domain/visits/report-state.ts";
import type { GivenAnswer } from "../../../../domain/visits/unit-report/process-flow/routes.ts";
import { Rpts_keepOpenForm } from "../../../../domain/visits/unit-report/save-form.ts";
import { isAsked, Rpts_saveWithoutContinue } from "../../../../domain/visits/unit-report/select-answer.ts";
import { isDeepEqual } from "../../../../engine/deep-equal.ts";
import type { ProcessFlowQuestionProps } from "./question-props.ts";

let keepEntered: (() => Promise<void>) | undefined;

/** Stores what was changed in the open question as its answer. Call it before leading people to another question. */
export async function keepOpenAnswer(): Promise<void> {
  await Rpts_keepOpenForm();
  await keepEntered?.();
}

/**
 * What stands in the question, if anything, becomes its answer whenever somebody leaves it, also by the phone's own way
 * back.
 */
export function useKeptAnswer(
  { question, answer, exhaustiveAnswerWrite }: ProcessFlowQuestionProps,
  entered: GivenAnswer,
  copy: { type: string; value: unknown },
): void {
  const [step] = useState(() => PF_currentTrail().length);
  const keep = async () => {
    const isOpen = isAsked(question.id) && PF_currentTrail().length === step;
    if (!isOpen || !entered || isDeepEqual(entered, answer)) return;
    if (await Rpts_saveWithoutContinue(question.id, entered)) await exhaustiveAnswerWrite(copy);
  };
  const latest = useRef(keep);
  latest.current = keep;
  useEffect(() => {
    const own = () => latest.current();
    keepEntered = own;
    return () => {
      if (keepEntered === own) keepEntered = undefined;
      void tellFailure(own);
    };
  }, []);
}
