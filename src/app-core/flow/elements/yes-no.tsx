/*
 * Asks for yes or no, as two buttons with text or, with useIcons, as two tiles with an icon and a
 * weight. Both layouts run through the same answers table and take state, class names and click
 * handler from buttonOf, so choosing works alike in both. The text layout leaves frame, label and
 * messages to Flow_Question, while the icon layout puts them together itself to set them inline.
 */
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { classNames } from "../../class-names.ts";
import { AppCore__ui__CrossIcon, AppCore__ui__TickIcon } from "../../ui/icons.tsx";
import { AppCore__flow__ExecutionElement } from "../execution-element.tsx";
import { AppCore__flow__ExecutionLabel } from "../execution-label.tsx";
import { Flow_Question } from "../question.tsx";
import { Flow_ValidationMessages } from "../validation-messages.tsx";
import type { AnsweringProps } from "../widget-contract.ts";
import { Flow_writeAnswer } from "../write-answer.ts";
import "./yes-no.css";

type Props = AnsweringProps<"yes-no"> & {
  useIcons: boolean;
  /** What each answer counts; shown beside the icons. */
  yesWeight: number;
  noWeight: number;
};

export function AppCore__flow__ElementYesNo(props: Props) {
  if (props.useIcons) return <YesNoIcons {...props} />;
  return (
    <Flow_Question {...props}>
      <div className="AppCore__flow__ElementYesNo">
        {answers.map((answer) => (
          <button key={answer.value} {...buttonOf(answer, props)}>
            {I18N_pick(props.deps.language, answer.text)}
          </button>
        ))}
      </div>
    </Flow_Question>
  );
}

/** Label and icons share a row. */
function YesNoIcons(props: Props) {
  const { deps, label, required, timelineDetails, validationMessages } = props;
  return (
    <AppCore__flow__ExecutionElement {...props} inline>
      <AppCore__flow__ExecutionLabel
        label={label}
        required={required}
        hasBeenEdited={timelineDetails?.hasBeenEdited}
        language={deps.language}
        inline
      />
      <div className={classNames("AppCore__flow__ElementYesNo withIcon", timelineDetails && "editing")}>
        <div className="AppCore__flow__ElementYesNo__tiles">
          {answers.map((answer) => {
            // The table holds the name of a prop, so yes reads yesWeight and no reads noWeight.
            const weight = props[answer.weight];
            // The tile shows only an icon and a number, so the name adds the word: a weight of 5
            // gives "Yes 5".
            const name = `${I18N_pick(deps.language, answer.text)} ${weight}`;
            return (
              <button key={answer.value} aria-label={name} {...buttonOf(answer, props)}>
                <span className="AppCore__flow__ElementYesNo__disc">{answer.icon}</span>
                {weight}
              </button>
            );
          })}
        </div>
        <Flow_ValidationMessages validationMessages={validationMessages} inline />
      </div>
    </AppCore__flow__ExecutionElement>
  );
}

/**
 * The order here is the order on screen. Without "as const" the values and weights would be plain
 * strings, which could neither index the props nor pass as an answer by type.
 */
const answers = [
  { value: "yes", text: { enGB: "Yes" }, weight: "yesWeight", icon: <AppCore__ui__TickIcon size={20} /> },
  {
    value: "no",
    text: { enGB: "No" },
    weight: "noWeight",
    icon: <AppCore__ui__CrossIcon color="currentColor" width={28} height={29} />,
  },
] as const;

/**
 * Each button has one of three looks. While the answer is null neither has an extra class; once it
 * is yes, the yes button is "selected" and the no button "notSelected".
 */
function buttonOf({ value }: (typeof answers)[number], props: Props) {
  const { answerValue } = props;
  const isChosen = answerValue === value;
  return {
    type: "button",
    className: classNames(
      `AppCore__flow__ElementYesNo__${value}`,
      isChosen && "selected",
      answerValue !== null && !isChosen && "notSelected",
    ),
    "aria-pressed": isChosen,
    // A press on the chosen button takes the answer back: yes pressed while yes stands writes
    // null.
    onClick: () => Flow_writeAnswer(props, "yes-no", isChosen ? null : value),
  } as const;
}
