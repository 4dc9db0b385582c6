/*
 * Shows a question with one pick from a searchable list. The answer is nevertheless a list of ids:
 * picking "b" writes ["b"] and clearing writes an empty list.
 */
import type { FlowChoice } from "../../../engine/model.ts";
import { AppCore__ui__SearchableDropdown } from "../../dropdown/searchable-dropdown.tsx";
import { Flow_Question } from "../question.tsx";
import type { AnsweringProps } from "../widget-contract.ts";
import { Flow_writeAnswer } from "../write-answer.ts";

type Props = AnsweringProps<"dropdown"> & { choices: FlowChoice[] };

/**
 * With an answer ["gone", "b"] and "gone" no longer among the choices, "b" is shown as picked.
 * With no match nothing is, and the stored answer stays until the next change.
 */
export function AppCore__flow__ElementDropdown(props: Props) {
  const { deps, choices, answerValue, validationMessages } = props;
  // The choice may have been removed since it was picked.
  const pickedId = answerValue?.find((id) => choices.some((choice) => choice.id === id));
  return (
    <Flow_Question {...props}>
      <div className="AppCore__flow__ElementDropdown">
        <AppCore__ui__SearchableDropdown
          language={deps.language}
          options={choices}
          selectedValue={pickedId}
          onChange={(id) => Flow_writeAnswer(props, "dropdown", id === null ? [] : [id])}
          hasErrors={validationMessages.length > 0}
        />
      </div>
    </Flow_Question>
  );
}
