/*
 * Shows a short notice with one button, whose click goes straight to onClose. The texts go through
 * I18N_pickCurrent and are given in British English.
 */
import { FlatButton } from "../app-core/controls/button.tsx";
import { notBuilt } from "../base/not-built.ts";
import type { StartChoices } from "../frame/start-choices.ts";
import { I18N_pickCurrent } from "../i18n/inline-texts.ts";

type Props = StartChoices & {
  onClose: () => void;
  onWorkflowSelect: (workflowId: number, procedureId: number) => Promise<void>;
  onInProgressSelect: () => void;
};

/** What the person may start, or go on with. */
export function WF_ChooseWorkflow({ onClose }: Props) {
  // Called in the body of the component, and so on every render, not just the first.
  notBuilt("WF_ChooseWorkflow")();
  return (
    <>
      <p>{I18N_pickCurrent({ enGB: "Starting a workflow from here is on its way." })}</p>
      <FlatButton primary keyboardFocused label={I18N_pickCurrent({ enGB: "Close" })} onClick={onClose} />
    </>
  );
}
