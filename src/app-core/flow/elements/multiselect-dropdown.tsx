/*
 * Lets people pick several choices from a searchable dropdown and lists the picks above it, each
 * with a way to remove it. The answer is stored as ids; pickedChoices turns them into choices for
 * display, and change turns an edited list back into ids for Flow_writeAnswer.
 */
import type { FlowChoice } from "../../../engine/model.ts";
import { AppCore__ui__SearchableDropdown } from "../../dropdown/searchable-dropdown.tsx";
import { AppCore__ui__SelectedOption } from "../../dropdown/selected-option.tsx";
import { Flow_Question } from "../question.tsx";
import type { AnsweringProps } from "../widget-contract.ts";
import { Flow_writeAnswer } from "../write-answer.ts";
import "./picks.css";

type Props = AnsweringProps<"dropdown"> & { choices: FlowChoice[]; maxChoices?: number | null };

const named = (name: string) => `AppCore__flow__ElementMultiselectDropdown${name}`;

export function AppCore__flow__ElementMultiselectDropdown(props: Props) {
  const { deps, choices, maxChoices, validationMessages } = props;
  const picked = pickedChoices(choices, props.answerValue);
  // The edit is applied to the answer as it is now, not to the rendered one: with ["a"] stored,
  // picking b writes ["a", "b"]. Ids without a choice drop out of the stored answer at the next
  // edit.
  const change = (build: (picked: FlowChoice[]) => FlowChoice[]) =>
    Flow_writeAnswer(
      props,
      "dropdown",
      build(pickedChoices(choices, props.currentValue())).map(({ id }) => id),
    );
  // The dropdown goes once the number of picks equals maxChoices. Null or undefined equals no
  // length, so it then stays. Filtering by identity works because pickedChoices returns the very
  // objects of choices.
  return (
    <Flow_Question {...props}>
      <div className={named("")}>
        {picked.length > 0 && (
          <div className={named("_selectedChoices")}>
            {picked.map((choice) => (
              <AppCore__ui__SelectedOption
                key={choice.id}
                label={choice.label}
                onRemove={() => change((known) => known.filter((one) => one !== choice))}
              />
            ))}
          </div>
        )}
        {picked.length !== maxChoices && (
          <AppCore__ui__SearchableDropdown
            language={deps.language}
            options={choices.filter((choice) => !picked.includes(choice))}
            onChange={(id) => change((known) => [...known, ...choices.filter((choice) => choice.id === id)])}
            hasErrors={validationMessages.length > 0}
          />
        )}
      </div>
    </Flow_Question>
  );
}

/** In the order in which they were picked. Those that the element has lost since are left out. */
function pickedChoices(choices: FlowChoice[], answerValue: string[] | null): FlowChoice[] {
  // A null answer gives an empty set, and a repeated id keeps its first place.
  const ids = [...new Set(answerValue)];
  // An unknown id yields an empty array, which flatMap swallows: ["b", "x", "b", "a"] with the
  // choices a and b gives b, then a.
  return ids.flatMap((id) => choices.find((choice) => choice.id === id) ?? []);
}
