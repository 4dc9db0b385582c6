/*
 * Draws an element's label, with a star if it is required, a mark if it was edited and a second
 * line for a hint. The element's id comes from the FramedElement context and not from a prop. From
 * it the label gets the DOM id by which the surrounding frame is named.
 */
import { useContext } from "react";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import { classNames } from "../class-names.ts";
import { FramedElement, labelDomId } from "./element-names.ts";
import "./element.css";

type Props = {
  label: string;
  required?: boolean;
  /** From the widget's `timelineDetails`. */
  hasBeenEdited?: boolean;
  /**
   * Needed for the edited mark: without a language, hasBeenEdited shows nothing.
   */
  language?: string;
  /** A hint, such as how many files there may be. */
  secondaryLabel?: string | null;
  inline?: boolean;
};

export function AppCore__flow__ExecutionLabel(props: Props) {
  const { label, required, hasBeenEdited, language, secondaryLabel, inline } = props;
  // Null means that something else names the element, as the button of a sub-task does. The label
  // then goes without an id, since two nodes would otherwise share one.
  const elementId = useContext(FramedElement);
  return (
    <div className={classNames("AppCore__flow__ExecutionLabel", inline && "inline")}>
      {required && <span className="AppCore__flow__ExecutionLabel__icon">*</span>}
      <div className="AppCore__flow__ExecutionLabel__labels">
        <div className="AppCore__flow__ExecutionLabel__firstLabel-wrapper">
          <span
            className="AppCore__flow__ExecutionLabel__label"
            id={elementId === null ? undefined : labelDomId(elementId)}
          >
            {label}
          </span>
          {hasBeenEdited && language && (
            <span className="AppCore__flow__ExecutionLabel__label-answer-edit">
              ({I18N_pick(language, { enGB: "edited" })})
            </span>
          )}
        </div>
        {secondaryLabel && (
          <div className="AppCore__flow__ExecutionLabel__secondaryLabel">{secondaryLabel}</div>
        )}
      </div>
    </div>
  );
}
