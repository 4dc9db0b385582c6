import { isDeepEqual } from "../../../engine/deep-equal.ts";
import type { ProcessFlow } from "../../../storage/rows/process-flow.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import { Form_isValid } from "../forms/form-state.ts";
import { PF_fillInfoPills } from "./process-flow/info-pills.ts";
import { type GivenAnswer, routeOf } from "./process-flow/routes.ts";

type Answered = Pick<UnitInstance, "processFlow" | "forms"> & Partial<Pick<UnitInstance, "infoPills">>;

/** Whether a form that was submitted there is kept with something missing. */
export const isFormOpenAgain = (
  asked: readonly Pick<Answered, "processFlow">[],
  position: number,
  answer: GivenAnswer,
): boolean =>
  answer?.type === "form" &&
  asked.some(({ processFlow }) => processFlow[position]?.isPassed) &&
  !Form_isValid(answer.value);

/**
 * Puts a form in the place of the one that is the last answer. It leads the same way whatever people fill in: what the
 * answer has brought about stays. Gives the same record where that is not so, as when a submitted form is no longer
 * complete.
 */
export function PF_refillForm<Subject extends Answered>(
  flow: ProcessFlow,
  subject: Subject,
  position: number,
  answer: GivenAnswer,
): Subject {
  const { processFlow: trail, forms, infoPills } = subject;
  const last = trail[position];
  if (answer?.type !== "form" || last?.answer?.type !== "form" || position < trail.length - 1) return subject;
  if (isFormOpenAgain([subject], position, answer)) return subject;
  if (!isDeepEqual(forms.at(-1), last.answer.value)) return subject; // older versions did not always put it there
  const filled = {
    ...subject,
    processFlow: [...trail.slice(0, -1), { ...last, answer }],
    forms: [...forms.slice(0, -1), answer.value],
  };
  const { display } = routeOf(flow, last.question, answer);
  if (!display || !infoPills) return filled;
  const earlier = infoPills.slice(0, infoPills.length - display.length);
  return { ...filled, infoPills: [...earlier, ...PF_fillInfoPills(display, answer.value)] };
}
