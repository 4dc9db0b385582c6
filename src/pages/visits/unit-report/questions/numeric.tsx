/*
 * Takes a whole number as the answer. The field's content is held as text and parsed on
 * submitting; a text that does not parse sets an error under the field, and a number goes to
 * `giveAnswer`. The button and the form's own submit event both end in `submit`.
 */
import { useRef, useState } from "react";
import { TextField } from "../../../../app-core/controls/text-field.tsx";
import { Util_parseInteger } from "../../../../base/util/texts.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { I18N_slug } from "../../../../i18n/translate.ts";
import { PF_PurpleButton } from "../purple-button.tsx";
import { PF_SelectedItemsImage, QuestionTitle } from "./question-frame.tsx";
import { giveAnswer, type ProcessFlowQuestionProps } from "./question-props.ts";

export function PF_NumericQuestion(props: ProcessFlowQuestionProps) {
  const { question, answer, selectedItems } = props;
  // An earlier 0 shows as "0", while an answer without a value shows as an empty field and not as
  // the word "null".
  const [text, setText] = useState(answer?.type === "number" ? String(answer.value ?? "") : "");
  const [error, setError] = useState("");

  const form = useRef<HTMLFormElement>(null);

  const submit = () => {
    // The result is compared with null and not merely tested for truth, as 0 is a proper answer.
    const value = Util_parseInteger(text);
    if (value === null) {
      // The text is also empty when the field holds something that is no number, but then the field is not valid.
      const isEmpty = text === "" && form.current!.checkValidity();
      return setError(
        isEmpty
          ? I18N_pickCurrent({ enGB: "Please enter a value" })
          : I18N_pickCurrent({ enGB: "Please enter a whole number" }),
      );
    }
    setError("");
    void giveAnswer(props, { type: "number", value }, { type: "number", value });
  };

  return (
    <form
      className="PF_question"
      ref={form}
      noValidate
      onSubmit={(event) => {
        // Keeps the browser from submitting the form itself, which would reload the page. The
        // Enter key arrives here; the button has the type "button", so a tap on it does not submit
        // a second time.
        event.preventDefault();
        submit();
      }}
    >
      <PF_SelectedItemsImage data={selectedItems} />
      <QuestionTitle question={question} />
      <TextField
        name="note"
        type="number"
        fullWidth
        aria-label={I18N_slug(question.label) ?? undefined}
        value={text}
        onChange={setText}
        error={error}
      />
      <PF_PurpleButton label={I18N_pickCurrent({ enGB: "Submit" })} onClick={submit} />
    </form>
  );
}
