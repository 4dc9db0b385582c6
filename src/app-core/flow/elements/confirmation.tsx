/*
 * Shows a single tick box with its label, for a statement that the user confirms. It lays out the
 * label and validation messages itself instead of using `Flow_Question`, so that the `label`
 * element can wrap text and box and a tap on the text also toggles it.
 */
import { classNames } from "../../class-names.ts";
import { Flow_fieldNames } from "../element-names.ts";
import { AppCore__flow__ExecutionElement } from "../execution-element.tsx";
import { AppCore__flow__ExecutionLabel } from "../execution-label.tsx";
import { Flow_ValidationMessages } from "../validation-messages.tsx";
import type { AnsweringProps } from "../widget-contract.ts";
import { Flow_writeAnswer } from "../write-answer.ts";
import "./confirmation.css";

type Props = AnsweringProps<"confirmation">;

export function AppCore__flow__ElementConfirmation(props: Props) {
  const { deps, label, required, timelineDetails, validationMessages } = props;
  // Just a literal true counts as confirmed. Unticking writes null and not false, which leaves the
  // question unanswered: null becomes true on one tap and null again on the next.
  const isConfirmed = props.answerValue === true;
  return (
    <AppCore__flow__ExecutionElement {...props}>
      <label className="AppCore__flow__ElementConfirmation">
        <AppCore__flow__ExecutionLabel
          label={label}
          required={required}
          hasBeenEdited={timelineDetails?.hasBeenEdited}
          language={deps.language}
          inline
        />
        <input
          type="checkbox"
          className={classNames(
            "AppCore__flow__ElementConfirmation__input",
            isConfirmed && "AppCore__flow__ElementConfirmation__input--confirmed",
          )}
          {...Flow_fieldNames(props)}
          checked={isConfirmed}
          onChange={() => Flow_writeAnswer(props, "confirmation", isConfirmed ? null : true)}
        />
      </label>
      <Flow_ValidationMessages validationMessages={validationMessages} />
    </AppCore__flow__ExecutionElement>
  );
}
