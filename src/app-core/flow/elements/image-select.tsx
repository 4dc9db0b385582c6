/*
 * Shows a question whose choices are check boxes with a picture and a text. A tap goes through
 * picksAfterTap, which turns the present answer and the tapped id into the next list of picks, and
 * Flow_writeAnswer stores that list. The boxes hold no state of their own: what is ticked follows
 * from answerValue, so a tap shows only once the answer has changed.
 */
import type { FlowChoice } from "../../../engine/model.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { classNames } from "../../class-names.ts";
import { CheckBox } from "../../controls/check-box.tsx";
import { Flow_Question } from "../question.tsx";
import { picksAfterTap } from "../toggle-choice.ts";
import type { AnsweringProps, WidgetServices } from "../widget-contract.ts";
import { Flow_writeAnswer } from "../write-answer.ts";
import "./image-select.css";

type Props = AnsweringProps<"image-select"> &
  Pick<WidgetServices, "withCachedImageUrl"> & {
    choices: FlowChoice[];
    minChoices?: number | null;
    maxChoices?: number | null;
    size?: string;
  };

const named = (name: string) => `AppCore__flow__ElementImageSelect${name}`;

export function AppCore__flow__ElementImageSelect(props: Props) {
  const { deps, choices, minChoices, answerValue, withCachedImageUrl } = props;
  // Any other size, a missing one included, counts as medium, so the class name below ends in one
  // of three known words.
  const size = props.size === "small" || props.size === "large" ? props.size : "medium";
  const tap = (choiceId: string) => {
    // The answer is read at the moment of the tap, because answerValue dates from the last render
    // and could lack a pick made since. A falsy result writes nothing; an empty list is truthy and
    // is written.
    const picks = picksAfterTap({ ...props, answerValue: props.currentValue() }, choiceId);
    if (picks) void Flow_writeAnswer(props, "image-select", picks);
  };
  return (
    <Flow_Question {...props} secondaryLabel={hint(deps.language, minChoices)}>
      <div className={named("")}>
        <div className={named("__choices")}>
          {choices.map(({ id, label, url }) => {
            const isPicked = answerValue?.includes(id) ?? false;
            return (
              <CheckBox
                key={id}
                className={classNames(
                  named("__choice"),
                  named(`__choice--${size}`),
                  isPicked && named("__choice--selected-with-border"),
                )}
                label={
                  <>
                    {withCachedImageUrl(url, (address) => (
                      <img className={named("__picture")} src={address ?? undefined} alt="" />
                    ))}
                    <span>{label}</span>
                  </>
                }
                checked={isPicked}
                onChange={() => tap(id)}
              />
            );
          })}
        </div>
      </div>
    </Flow_Question>
  );
}

function hint(language: string, minChoices: number | null | undefined): string | null {
  // Zero counts like null and undefined: no hint. With 3 the English text reads "Select at least 3
  // images".
  if (!minChoices) return null;
  if (minChoices === 1) return I18N_pick(language, { enGB: "Select at least 1 image" });
  return I18N_pick(language, { enGB: "Select at least {count} images" }).replace("{count}", `${minChoices}`);
}
