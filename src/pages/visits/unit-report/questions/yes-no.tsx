/*
 * Asks a question that is answered by tapping one of two thumbs. `thumb` makes the state and the
 * handler for either value, and a tap gives the same boolean to `giveAnswer` as the answer and as
 * its readable copy.
 */
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { PF_SelectedItemsImage, QuestionTitle } from "./question-frame.tsx";
import { giveAnswer, type ProcessFlowQuestionProps } from "./question-props.ts";

export function PF_YesNoQuestion(props: ProcessFlowQuestionProps) {
  const { answer } = props;
  // Compares with the exact value, so an earlier No (false) presses the lower thumb, while no
  // answer, or one of another type, presses neither.
  const thumb = (value: boolean) => ({
    isChosen: answer?.type === "boolean" && answer.value === value,
    onClick: () => giveAnswer(props, { type: "boolean", value }, { type: "boolean", value }),
  });
  return (
    <div className="PF_question">
      <PF_SelectedItemsImage data={props.selectedItems} />
      <QuestionTitle question={props.question} />
      <div className="PF_thumbs">
        <PF_ThumbButton up={false} {...thumb(false)} />
        <PF_ThumbButton up {...thumb(true)} />
      </div>
    </div>
  );
}

type ThumbProps = { up: boolean; isChosen: boolean; onClick: () => void };

/**
 * The icon has no text, so the label is what names the button to screen readers, and
 * `aria-pressed` tells them the earlier choice.
 */
function PF_ThumbButton({ up, isChosen, onClick }: ThumbProps) {
  return (
    <button
      type="button"
      className={up ? "PF_ThumbButton yes" : "PF_ThumbButton no"}
      aria-label={up ? I18N_pickCurrent({ enGB: "Yes" }) : I18N_pickCurrent({ enGB: "No" })}
      aria-pressed={isChosen}
      onClick={onClick}
    >
      <span className={up ? "icon icon-voteup" : "icon icon-votedown"} />
    </button>
  );
}
