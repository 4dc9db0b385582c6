/*
 * Offers choices of which one at most is the answer, as a column of toggle buttons drawn from
 * answerValue alone. A tap writes the tapped id, or null when that choice was the answer already,
 * and the next render shows the result.
 */
import type { FlowChoice } from "../../../engine/model.ts";
import { classNames } from "../../class-names.ts";
import { Flow_Question } from "../question.tsx";
import type { AnsweringProps } from "../widget-contract.ts";
import { Flow_writeAnswer } from "../write-answer.ts";
import "./choices.css";

type Props = AnsweringProps<"radio"> & { choices: FlowChoice[] };

export function AppCore__flow__ElementRadio(props: Props) {
  const { choices, answerValue } = props;
  return (
    <Flow_Question {...props}>
      <div className="AppCore__flow__ElementRadio">
        {choices.map(({ id, label }) => {
          // With "a" as the answer, a is selected and b greyed out; tapping a writes null, tapping
          // b writes "b". With no answer nothing is greyed out.
          const isChosen = id === answerValue;
          return (
            // Not a radio button of the browser: people could not take back a choice.
            <button
              key={id}
              type="button"
              id={`AppCore__flow__ElementRadio__choice-${id}`}
              className={classNames(
                "AppCore__flow__ElementRadio__choice",
                isChosen && "selected",
                answerValue !== null && !isChosen && "greyedOut",
              )}
              aria-pressed={isChosen}
              onClick={() => Flow_writeAnswer(props, "radio", isChosen ? null : id)}
            >
              <span className="AppCore__flow__ElementRadio__circle" />
              {label}
            </button>
          );
        })}
      </div>
    </Flow_Question>
  );
}
