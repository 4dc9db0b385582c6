/*
 * Asks for text in a field of one line or of several. useTypedText turns the answer into text and
 * back, and gives the props that drive the field. The result is written through Flow_writeAnswer.
 */
import { Flow_fieldNames } from "../element-names.ts";
import { Flow_Question } from "../question.tsx";
import { useTypedText } from "../use-typed-text.ts";
import type { AnsweringProps } from "../widget-contract.ts";
import { Flow_writeAnswer } from "../write-answer.ts";
import "./fields.css";

type Props = AnsweringProps<"text-capture"> & { multipleLines: boolean };

const named = (name: string) => `AppCore__flow__ElementTextCapture${name}`;

export function AppCore__flow__ElementTextCapture(props: Props) {
  const { elementId, answerValue, multipleLines } = props;
  const typed = useTypedText({
    value: answerValue ?? "",
    toText: (value) => value,
    // Only the ends are trimmed: " 12 bar " becomes "12 bar", and text of nothing but spaces
    // becomes an empty string, not null.
    toValue: (text) => text.trim(),
    write: (value) => Flow_writeAnswer(props, "text-capture", value),
  });
  // Spread last, the props from useTypedText win over a name of the same key.
  const field = { ...Flow_fieldNames(props), ...typed };
  return (
    <Flow_Question {...props}>
      <div className={named("")}>
        {multipleLines ? (
          <textarea
            id={named(`__textarea___${elementId}`)}
            className={`${named("__textarea")} focusable`}
            rows={15}
            {...field}
          />
        ) : (
          <input type="text" className={`${named("__input")} focusable`} {...field} />
        )}
      </div>
    </Flow_Question>
  );
}
