import { useEffect, useRef, useState } from "react";
import { tellFailure } from "../../../../app-core/ui/tell-failure.ts";
import { whenHidden } from "../../../../app-core/when-hidden.ts";
import { err } from "../../../../base/log/crash-report.ts";
import { PF_currentTrail, PF_isPassed } from "../../../../domain/visits/report-state.ts";
import { Rpts_keepOpenForm } from "../../../../domain/visits/unit-report/save-form.ts";
import { isAsked } from "../../../../domain/visits/unit-report/select-answer.ts";
import type { ProcessFlowQuestion } from "../../../../storage/rows/process-flow.ts";

let keepEntered: (() => Promise<void>) | undefined;

/** Keeps what was changed in the open question. Call it before leading people to another question. */
export async function keepOpenAnswer(): Promise<void> {
  await Rpts_keepOpenForm();
  await keepEntered?.();
}

/**
 * Runs `keep` whenever somebody leaves the open question without an answer, also by the phone's own way back, and
 * `keepSoFar` when they put the app away. A question that was passed waits until it is left: another answer takes back
 * all that was given since.
 */
export function useKeptEntry(
  { id }: ProcessFlowQuestion,
  keep: () => Promise<unknown>,
  keepSoFar = keep,
): void {
  const [step] = useState(() => PF_currentTrail().length);
  const latest = useRef({ keep, keepSoFar });
  latest.current = { keep, keepSoFar };
  useEffect(() => {
    const isOpen = () => isAsked(id) && PF_currentTrail().length === step;
    const own = async () => {
      if (isOpen()) await latest.current.keep();
    };
    keepEntered = own;
    const stop = whenHidden(() => {
      if (isOpen() && !PF_isPassed()) latest.current.keepSoFar().catch(err);
    });
    return () => {
      stop();
      if (keepEntered === own) keepEntered = undefined;
      void tellFailure(own);
    };
  }, [id, step]);
}
