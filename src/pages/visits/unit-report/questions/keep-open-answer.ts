import { useEffect, useRef, useState } from "react";
import { tellFailure } from "../../../../app-core/ui/tell-failure.ts";
import { PF_currentTrail } from "../../../../domain/visits/report-state.ts";
import { Rpts_keepOpenForm } from "../../../../domain/visits/unit-report/save-form.ts";
import { isAsked } from "../../../../domain/visits/unit-report/select-answer.ts";
import type { ProcessFlowQuestion } from "../../../../storage/rows/process-flow.ts";

let keepEntered: (() => Promise<void>) | undefined;

/** Keeps what was changed in the open question. Call it before leading people to another question. */
export async function keepOpenAnswer(): Promise<void> {
  await Rpts_keepOpenForm();
  await keepEntered?.();
}

/** Runs whenever somebody leaves the open question without an answer, also by the phone's own way back. */
export function useKeptEntry({ id }: ProcessFlowQuestion, keep: () => Promise<void>): void {
  const [step] = useState(() => PF_currentTrail().length);
  const latest = useRef(keep);
  latest.current = keep;
  useEffect(() => {
    const own = async () => {
      if (isAsked(id) && PF_currentTrail().length === step) await latest.current();
    };
    keepEntered = own;
    return () => {
      if (keepEntered === own) keepEntered = undefined;
      void tellFailure(own);
    };
  }, [id, step]);
}
