import type { AnswerType, AnswerValues, FlowAnswer } from "../../engine/answer-model.ts";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import { UI_showSnackbar } from "../ui/snackbar.tsx";
import type { AnsweringProps } from "./widget-contract.ts";

type Writer<Type extends AnswerType> = Pick<AnsweringProps<Type>, "deps" | "createAnswer">;

/** Answers an element, and tells whether the answer was kept. If not, the old one shows again, with a message. */
export async function Flow_writeAnswer<Type extends AnswerType>(
  { deps, createAnswer }: Writer<Type>,
  type: Type,
  value: AnswerValues[Type] | null,
): Promise<boolean> {
  try {
    await createAnswer((base) => ({ ...base, type, value }) as Extract<FlowAnswer, { type: Type }>);
    return true;
  } catch {
    // The page has logged why.
    UI_showSnackbar(I18N_pick(deps.language, { enGB: "Your answer could not be saved. Please try again." }));
    return false;
  }
}
