/*
 * Draws the offered options as radio buttons or checkboxes and turns the chosen ones into an
 * answer. The options come from the ids in the question, looked up in `definitions`, and start out
 * ticked as in an earlier answer. `toggle` keeps the upper limit while people tap, whereas
 * `submit` checks the lower one and then passes ids and labels to `giveAnswer`.
 */
import { useId, useState } from "react";
import { classNames } from "../../../../app-core/class-names.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { I18N_slug, I18N_translate } from "../../../../i18n/translate.ts";
import { PF_PurpleButton } from "../purple-button.tsx";
import { PF_SelectedItemsImage, QuestionTitle } from "./question-frame.tsx";
import { giveAnswer, type ProcessFlowQuestionProps } from "./question-props.ts";

type Option = { id: number; label: string };
type Constraints = { "max-count"?: number | null; "min-count"?: number | null };

/** Lets people choose issues or fixes. */
export function PF_ChoiceQuestion(props: ProcessFlowQuestionProps & { definitions: readonly Option[] }) {
  const { question, answer, selectedItems, definitions } = props;
  const { choices = [], constraints = [] } = question.options;
  // The constraints are a list of objects that is merged into one, where later entries win:
  // [{"max-count": 3}, {"min-count": 1}] gives `most` 3 and `least` 1. An empty list leaves both
  // undefined, which means no limit.
  const { "max-count": most, "min-count": least }: Constraints = Object.assign({}, ...constraints);
  // Keeps the order of `choices`. An id without a definition yields an empty list, which `flatMap`
  // drops.
  const options = (choices as number[]).flatMap((id) => definitions.find((one) => one.id === id) ?? []);
  const earlier = answer?.type === "choice" ? answer.value : [];
  // Earlier ids that are no longer offered are left out, as they would count towards `most` with
  // no box to untick.
  const [chosen, setChosen] = useState<readonly number[]>(
    options.map(({ id }) => id).filter((id) => earlier.includes(id)),
  );
  const [isTooFew, setIsTooFew] = useState(false);
  const name = useId();

  // With `most` 2 and [4, 7] chosen, a tap on 9 does nothing and a tap on 4 leaves [7]. With
  // `most` 1 the new choice replaces the old one.
  const toggle = (id: number) => {
    if (most === 1) setChosen([id]);
    else if (chosen.includes(id)) setChosen(chosen.filter((one) => one !== id));
    else if (!most || chosen.length < most) setChosen([...chosen, id]);
  };
  const submit = () => {
    // Going through `options` puts the answer in the order shown, not the order tapped.
    const selected = options.filter(({ id }) => chosen.includes(id));
    if (least && selected.length < least) return setIsTooFew(true);
    const value = selected.map(({ id }) => id);
    const labels = selected.map(({ label }) => label);
    void giveAnswer(props, { type: "choice", value }, { type: "select", value: labels });
  };

  return (
    <div className="PF_question">
      <PF_SelectedItemsImage data={selectedItems} />
      <QuestionTitle question={question} />
      {!!most && <p className="PF_subtitle">{I18N_translate("report.processFlow.choose", [most])}</p>}
      <fieldset className="PF_options" aria-label={I18N_slug(question.label) ?? undefined}>
        {options.map(({ id, label }) => (
          <label key={id} className={classNames("PF_option", chosen.includes(id) && "chosen")}>
            <input
              type={most === 1 ? "radio" : "checkbox"}
              name={name}
              checked={chosen.includes(id)}
              onChange={() => toggle(id)}
            />
            {label}
          </label>
        ))}
      </fieldset>
      <div className="PF_error" role="alert">
        {isTooFew && I18N_translate("report.processFlow.pleaseChoose", [least!])}
      </div>
      <PF_PurpleButton label={I18N_pickCurrent({ enGB: "Submit" })} onClick={submit} />
    </div>
  );
}
