import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { PF_SelectedItemsImage, QuestionTitle } from "./question-frame.tsx";
import { giveAnswer, type ProcessFlowQuestionProps } from "./question-props.ts";

export function PF_YesNoQuestion(props: ProcessFlowQuestionProps) {
  const answer = (value: boolean) =>
    giveAnswer(props, { type: "boolean", value }, { type: "boolean", value });
  return (
    <div className="PF_question">
      <PF_SelectedItemsImage data={props.selectedItems} />
      <QuestionTitle question={props.question} />
      <div className="PF_thumbs">
        <PF_ThumbButton up={false} onClick={() => answer(false)} />
        <PF_ThumbButton up onClick={() => answer(true)} />
      </div>
    </div>
  );
}

function PF_ThumbButton({ up, onClick }: { up: boolean; onClick: () => void }) {
  return (
    <button
      type="button"
      className={up ? "PF_ThumbButton yes" : "PF_ThumbButton no"}
      aria-label={up ? I18N_pickCurrent({ enGB: "Yes" }) : I18N_pickCurrent({ enGB: "No" })}
      onClick={onClick}
    >
      <span className={up ? "icon icon-voteup" : "icon icon-votedown"} />
    </button>
  );
}
