/*
 * Shows a section of the flow as one wide button that leads into it. A tap only calls
 * routeToSection with the element's id and writes no answer. Whether the section is completed or
 * in progress comes in through the props and decides the labels and the icon at the end.
 */
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { classNames } from "../../class-names.ts";
import { UI_ChevronRightIcon } from "../../ui/chevron-right-icon.tsx";
import { AppCore__ui__TickIcon } from "../../ui/icons.tsx";
import { labelDomId } from "../element-names.ts";
import { AppCore__flow__ExecutionElement } from "../execution-element.tsx";
import { Flow_ValidationMessages } from "../validation-messages.tsx";
import type { ElementProps, WidgetServices } from "../widget-contract.ts";
import "./section.css";

type Props = ElementProps &
  Pick<WidgetServices, "routeToSection"> & {
    required: boolean;
    validationMessages: string[];
    /**
     * The only answer a section can have; null stands for not completed, begun or not.
     */
    answerValue: "completed" | null;
    /** Begun, and not completed since. */
    isInProgress: boolean;
  };

const named = (name: string) => `AppCore__flow__ElementSection${name}`;

export function AppCore__flow__ElementSection(props: Props) {
  // isInProgress is taken as given and not checked against the answer, so the caller must keep the
  // two from being true together, or both labels would show.
  const { deps, elementId, label, required, validationMessages, isInProgress, routeToSection } = props;
  const isCompleted = props.answerValue === "completed";
  // The messages go to the frame and also to Flow_ValidationMessages, which puts them above the
  // button. The label's DOM id sits on the inner span, so the asterisk of a required section is
  // not part of the text it names. A completed section ends in a tick, any other in a chevron, and
  // both can be tapped.
  return (
    <AppCore__flow__ExecutionElement {...{ deps, elementId, validationMessages }}>
      <Flow_ValidationMessages validationMessages={validationMessages} />
      <button
        type="button"
        className={classNames(named(""), isCompleted && "isCompleted")}
        onClick={() => routeToSection(elementId)}
      >
        <span className={named("__icon")}>
          <SectionIcon />
        </span>
        <span className={named("__label-column")}>
          <span className={named("__label")}>
            {required && <span className="AppCore__flow__ExecutionLabel__icon"> * </span>}
            <span id={labelDomId(elementId)}>{label}</span>
          </span>
          {isCompleted && (
            <span className={named("__completedLabel")}>
              {I18N_pick(deps.language, { enGB: "Completed" })}
            </span>
          )}
          {isInProgress && (
            <span className={named("__inProgressLabel")}>
              {I18N_pick(deps.language, { enGB: "In progress" })}
            </span>
          )}
        </span>
        {isCompleted ? (
          <span className={named("__tick")}>
            <AppCore__ui__TickIcon size={27} />
          </span>
        ) : (
          <span className={named("__forward")}>
            <UI_ChevronRightIcon />
          </span>
        )}
      </button>
    </AppCore__flow__ExecutionElement>
  );
}

/**
 * Four tiles of unequal size; hidden from screen readers, as the label says it all.
 */
function SectionIcon() {
  return (
    <svg width="20" height="20" viewBox="0 0 20 20" fill="var(--orange)" aria-hidden="true">
      <path d="M1 1h8v11H1zm10 0h8v6h-8zM1 14h8v5H1zm10-5h8v10h-8z" />
    </svg>
  );
}
