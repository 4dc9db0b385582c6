/*
 * Previews one step of a visit as a title bar, with its questions or units below it where the type
 * has them. The activity is looked up among the action types in the store, and contentOf chooses
 * the previews by the type of that step. A step with content can be folded, while one without gets
 * a plain bar with at most an icon.
 */
import { type ReactNode, useState } from "react";
import { I18N_slug } from "../../../i18n/translate.ts";
import { store } from "../../../storage/legacy-state/state-store.ts";
import type { Campaign } from "../../../storage/rows/campaign.ts";
import type { ActionType, Activity } from "../../../storage/rows/workflow.ts";
import { Loca_FormQuestionsPreview } from "./form-questions.tsx";
import { Loca_UnitListsPreview } from "./unit-lists.tsx";

type Props = { activity: Activity; campaign: Campaign; locationId: number };

/** The icons of steps that have no questions or units to show. */
const marks: Record<string, string> = {
  simple: "switch-button",
  note: "report",
  "process-flow": "hierarchy-6",
};

/** One step of a visit, with the questions or the units that it asks about. */
export function Loca_ActionSection({ activity, campaign, locationId }: Props) {
  // Each step starts unfolded. The hook stays above the early return, so that it is called in
  // every render, whether or not the step is found.
  const [isOpen, setIsOpen] = useState(true);
  // The activity only refers to the step by id. If the store has no action type with that id,
  // nothing is drawn.
  const step = store.getState().entities.actionTypes.find(({ id }) => id === activity.id);
  if (!step) return null;
  // Tells whether the type has a preview, not whether that preview has anything in it. A form
  // without questions can still be folded and says so inside.
  const content = contentOf(step, campaign, locationId);
  const title = (
    <>
      <span className="logo" style={{ backgroundColor: step.display?.color }}>
        <span className={`icon icon-${step.display?.logo}`} />
      </span>
      <span className="name">{I18N_slug(step.name)}</span>
    </>
  );
  if (!content) {
    // A type that is not in marks gives undefined here, and its title stands alone.
    const mark = marks[step.type];
    return (
      <div className="title-bar">
        {title}
        {mark && <span className={`icon icon-${mark}`} />}
      </div>
    );
  }
  return (
    <section>
      <button type="button" className="title-bar" aria-expanded={isOpen} onClick={() => setIsOpen(!isOpen)}>
        {title}
        <span className={`icon icon-${isOpen ? "down" : "up"}`} />
      </button>
      {isOpen && <div className="content">{content}</div>}
    </section>
  );
}

/**
 * Questions come before units for a step that has both. The undefined for other types is what
 * makes the caller draw the plain bar.
 */
function contentOf(step: ActionType, campaign: Campaign, locationId: number): ReactNode {
  const props = { step, campaign, locationId };
  switch (step.type) {
    case "form":
      return <Loca_FormQuestionsPreview {...props} />;
    case "unit-form":
      return (
        <>
          <Loca_FormQuestionsPreview {...props} />
          <Loca_UnitListsPreview {...props} />
        </>
      );
    case "simple-unit":
    case "report":
      return <Loca_UnitListsPreview {...props} />;
    default:
      return undefined;
  }
}
