import { useState } from "react";
import { TextField } from "../../../../app-core/controls/text-field.tsx";
import { PF_isPassed } from "../../../../domain/visits/report-state.ts";
import { I18N_slug, I18N_translate } from "../../../../i18n/translate.ts";
import { PF_PurpleButton } from "../purple-button.tsx";
import { useKeptAnswer } from "./keep-open-answer.ts";
import { PF_SelectedItemsImage, QuestionTitle } from "./question-frame.tsx";
import { giveAnswer, type ProcessFlowQuestionProps } from "./question-props.ts";

export function PF_NoteQuestion(props: ProcessFlowQuestionProps) {
  const { question, answer, selectedItems } = props;
  const [value, setValue] = useState(answer?.type === "text" ? answer.value : "");
  const note = { type: "text", value } as const;
  const copy = { type: "string", value };
  // What was answered since stays until somebody submits another note.
  useKeptAnswer(props, value.trim() && !PF_isPassed() ? note : null, copy);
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
        onClick={() => giveAnswer(props, note, copy)}
      />
    </div>
  );
}
