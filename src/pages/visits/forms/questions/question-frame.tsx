/*
 * Lays out the title of a question, its buttons for explanations, the widget that it is given and
 * the warnings below. It keeps no state: the warnings are worked out from the question at each
 * render, and the explanations open as dialogs. The warnings stand in a status region, which
 * screen readers announce when it changes.
 */
import type { MouseEvent, ReactNode } from "react";
import { IconButton } from "../../../../app-core/controls/icon-button.tsx";
import { UI_okDialog } from "../../../../app-core/ui/dialog.tsx";
import { UI_Icon } from "../../../../app-core/ui/icon.tsx";
import { Util_unique } from "../../../../base/util/collections.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { I18N_slug, I18N_translate, I18N_translateNamedParts } from "../../../../i18n/translate.ts";
import type { FormQuestion } from "../../../../storage/rows/form.ts";

const mostWarnings = 4;

type Props = { element: FormQuestion; elementComponent: ReactNode };

/** The card of a question: what is asked, where people answer, and what is wrong. */
export function Form_FormQuestionWrapper({ element, elementComponent }: Props) {
  const { label, mandatory, smartData, info } = element;
  return (
    <>
      <div className="top">
        <h2 className="title">
          {I18N_slug(label)}
          {mandatory && <span className="required"> ({I18N_translate("activity.form.required")})</span>}
        </h2>
        {smartData && (
          <IconButton
            className="smart"
            label={I18N_translate("activity.form.smartQuestion")}
            onClick={(event) => explainSmartQuestion(event, element)}
          >
            {UI_Icon("lightbulb-1")}
          </IconButton>
        )}
        {info && (
          <IconButton
            className="info"
            label={I18N_translate("activity.form.detailInformation")}
            onClick={() => UI_okDialog(I18N_translate("activity.form.detailInformation"), I18N_slug(info))}
          >
            {UI_Icon("information")}
          </IconButton>
        )}
      </div>
      {elementComponent}
      <div role="status">
        {warningsOf(element).map((warning) => (
          <h3 key={warning} className="warning">
            {warning}
          </h3>
        ))}
      </div>
    </>
  );
}

function warningsOf({ valid, errorText }: FormQuestion): string[] {
  // Only an explicit false counts. A question that has not been judged yet has no `valid` and
  // shows no warning.
  if (valid !== false) return [];
  // Invalid without any error text is shown as a missing answer.
  if (!errorText) {
    return [I18N_pickCurrent({ enGB: "This field is mandatory please respond to this question" })];
  }
  const texts = Util_unique(errorText); // several units may lack the same
  // Six different texts give the first four and "...", while four are shown in full. The texts
  // also serve as React keys, so they must not repeat.
  return texts.length > mostWarnings ? [...texts.slice(0, mostWarnings), "..."] : texts;
}

function explainSmartQuestion(event: MouseEvent, { type, smartData }: FormQuestion): void {
  // Keeps the tap from also reaching handlers of the elements around the button.
  event.stopPropagation();
  // For a smart select the key tells where the options come from; for other types it tells where
  // the answer is saved.
  const key =
    type === "smart-select"
      ? "Form.FormQuestionWrapper.optionsComeFrom"
      : "Form.FormQuestionWrapper.answerWillBeSaved";
  const SmartDataKey = <em key="key">'{smartData?.key}'</em>;
  UI_okDialog(
    I18N_translate("activity.form.smartQuestion"),
    <div className="smart-question-dialog">
      <p>{I18N_translate("activity.form.smartQuestionExplanation1")}</p>
      <p>{I18N_translateNamedParts<ReactNode>(key, { SmartDataKey })}</p>
    </div>,
  );
}
