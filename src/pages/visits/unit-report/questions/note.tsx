/*
 * Takes a text of several lines as the answer. What was typed is kept as a draft when people leave
 * without submitting, and the draft comes back when the question opens again.
 */
import { useState } from "react";
import { TextField } from "../../../../app-core/controls/text-field.tsx";
import { Rpts_keepDraft } from "../../../../domain/visits/unit-report/select-answer.ts";
import { I18N_slug, I18N_translate } from "../../../../i18n/translate.ts";
import { PF_PurpleButton } from "../purple-button.tsx";
import { useKeptEntry } from "./keep-open-answer.ts";
import { PF_SelectedItemsImage, QuestionTitle } from "./question-frame.tsx";
import { giveAnswer, type ProcessFlowQuestionProps } from "./question-props.ts";

export function PF_NoteQuestion(props: ProcessFlowQuestionProps) {
  const { question, answer, draft, selectedItems } = props;
  // A draft wins over the stored answer even when it is empty: with the answer "leak" and the
  // draft "" the field starts empty, as people had cleared it.
  const kept = draft ?? (answer?.type === "text" ? answer.value : "");
  const [value, setValue] = useState(kept);
  // Compares with the starting text, so that merely looking at the question stores no draft.
  useKeptEntry(question, async () => {
    if (value !== kept) await Rpts_keepDraft(question.id, value);
  });
  return (
    <div className="PF_question">
      <PF_SelectedItemsImage data={selectedItems} />
      <QuestionTitle question={question} />
      <TextField
        multiLine
        rows={5}
        fullWidth
        aria-label={I18N_slug(question.label) ?? undefined}
        value={value}
        onChange={setValue}
      />
      <PF_PurpleButton
        label={I18N_translate("report.processFlow.submitNote")}
        onClick={() => giveAnswer(props, { type: "text", value }, { type: "string", value })}
      />
    </div>
  );
}
