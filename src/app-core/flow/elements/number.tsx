/*
 * Asks for a number in a browser number field, with an optional unit beside it. useTypedText
 * stands between the text in the field and the stored number: it gets one function for each
 * direction and one that writes the answer.
 */
import type { FocusEvent } from "react";
import { Util_parseDecimal } from "../../../base/util/texts.ts";
import { decimalOf } from "../../../engine/decimal.ts";
import { numberEntry } from "../../controls/number-entry.ts";
import { Flow_fieldNames } from "../element-names.ts";
import { Flow_Question } from "../question.tsx";
import { useTypedText } from "../use-typed-text.ts";
import type { AnsweringProps } from "../widget-contract.ts";
import { Flow_writeAnswer } from "../write-answer.ts";
import "./fields.css";

type Props = AnsweringProps<"number"> & { unitOfMeasurement?: string | null };

const named = (name: string) => `AppCore__flow__ElementNumber${name}`;

export function AppCore__flow__ElementNumber(props: Props) {
  const { answerValue, unitOfMeasurement } = props;
  const typed = useTypedText<number | null>({
    value: answerValue,
    // Where decimalOf yields nothing, the field is empty.
    toText: (value) => decimalOf(value)?.toFixed() ?? "",
    toValue: Util_parseDecimal,
    write: (value) => Flow_writeAnswer(props, "number", value),
  });
  // The order of the spreads matters: the onBlur written last replaces the one in typed, so it has
  // to call typed.onBlur itself.
  return (
    <Flow_Question {...props}>
      <div className={named("")}>
        <div className={named("__inputWrapper")}>
          <input
            type="number"
            step="any"
            className={`${named("__input")} focusable`}
            {...Flow_fieldNames(props)}
            {...typed}
            {...numberEntry}
            onBlur={(event) => {
              // Cleared first, so that typed.onBlur runs when the unreadable text is already gone.
              dropHalfNumber(event);
              typed.onBlur();
            }}
          />
          {unitOfMeasurement != null && <div className={named("__unit")}>{unitOfMeasurement}</div>}
        </div>
      </div>
    </Flow_Question>
  );
}

/** A lone minus counts as nothing: it must not stay in sight as if it were an answer. */
function dropHalfNumber({ target }: FocusEvent<HTMLInputElement>): void {
  // For such text the browser already reports an empty value while the characters stay visible;
  // assigning the value is what removes them.
  if (target.validity.badInput) target.value = "";
}
