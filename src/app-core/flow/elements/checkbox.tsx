/*
 * Shows a question with several choices as check boxes. The ticks come from `answerValue`, and a
 * tap turns the current value into a new list of ids that is written as the answer.
 */
import type { FlowChoice } from "../../../engine/model.ts";
import { classNames } from "../../class-names.ts";
import { CheckBox } from "../../controls/check-box.tsx";
import { Flow_Question } from "../question.tsx";
import { picksAfterTap } from "../toggle-choice.ts";
import type { AnsweringProps } from "../widget-contract.ts";
import { Flow_writeAnswer } from "../write-answer.ts";
import "./choices.css";

type Props = AnsweringProps<"checkbox"> & { choices: FlowChoice[]; maxChoices?: number | null };

export function AppCore__flow__ElementCheckbox(props: Props) {
  const { choices, answerValue } = props;
  const tap = (choiceId: string) => {
    // The value is read at the time of the tap, so a second tap before the next render builds on
    // the first. No result means no write, whereas an empty list still counts as one and clears
    // the answer.
    const picks = picksAfterTap({ ...props, answerValue: props.currentValue() }, choiceId);
    if (picks) void Flow_writeAnswer(props, "checkbox", picks);
  };
  return (
    <Flow_Question {...props}>
      <div className="AppCore__flow__ElementCheckbox">
        {choices.map(({ id, label }) => {
          const isPicked = answerValue?.includes(id) ?? false;
          return (
            <CheckBox
              key={id}
              className={classNames("AppCore__flow__ElementCheckbox__choice", isPicked && "selected")}
              label={label}
              checked={isPicked}
              onChange={() => tap(id)}
            />
          );
        })}
      </div>
    </Flow_Question>
  );
}
