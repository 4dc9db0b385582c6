/*
 * Turns the state of one step into a row and decides what a tap does. A first tap chooses the step
 * through Acti_selectStep; once it is chosen, a second control starts it through useStart. The
 * checks run from done to locked to unchosen, and what is left is the chosen step.
 */
import { useContext, useState } from "react";
import { RootContext } from "../../../../app-core/base-component.tsx";
import { UI_showSnackbar } from "../../../../app-core/ui/snackbar.tsx";
import { err } from "../../../../base/log/crash-report.ts";
import { Util_sleep } from "../../../../base/util/async.ts";
import { isTicked } from "../../../../domain/visits/open-step/simple-step.ts";
import { Acti_startTask } from "../../../../domain/visits/start-task.ts";
import { Acti_selectStep } from "../../../../domain/visits/steps.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { I18N_slug } from "../../../../i18n/translate.ts";
import type { ActionType, Activity } from "../../../../storage/rows/workflow.ts";
import { tellVisitFailure } from "../../tell-visit-failure.ts";
import { ActionFrame } from "./action-frame.tsx";
import { canBeStarted, StartButton, TickSwitch } from "./start-controls.tsx";

type Props = { activity: Activity; actionType: ActionType };

/** One step: done, locked, to be chosen, or chosen and to be started. */
export function Acti_Action({ activity, actionType }: Props) {
  const { completed, blocked, selected, progress } = activity;
  const { type, display } = actionType;
  // Called before the early returns below, since React needs the hook on each render, whatever
  // state the step is in.
  const { isStarted, start, reset } = useStart(activity, type);
  const name = I18N_slug(actionType.name);
  const select = () => {
    // Clears an earlier start, because a step that did start keeps isStarted true and would
    // otherwise ignore the next one.
    reset();
    void tellVisitFailure(() => Acti_selectStep(activity.id));
  };

  // A done step can be chosen again unless it is blocked. Once chosen it skips this branch and
  // gets its start control back.
  if (completed && !selected) {
    return (
      <ActionFrame state="completed" {...{ name, display }} onClick={blocked ? undefined : select}>
        <StateIcon icon="check-1" label={I18N_pickCurrent({ enGB: "Done" })} />
      </ActionFrame>
    );
  }
  // Blocked wins over selected, so a locked step offers no start. With a progress of 2 out of 5
  // the name ends in " (2/5)".
  if (blocked) {
    const count = progress ? ` (${progress.count}/${progress.total})` : "";
    return (
      <ActionFrame state="blocked" name={name + count} display={display}>
        <StateIcon icon="lock-1" label={I18N_pickCurrent({ enGB: "Locked" })} />
      </ActionFrame>
    );
  }
  if (!selected) {
    return (
      <ActionFrame {...{ name, display }} onClick={select}>
        <StateIcon icon="right" />
      </ActionFrame>
    );
  }
  const isSimple = type === "simple";
  // A simple step is started by its switch, so the row itself takes no tap. A type that is not in
  // the start texts gets no tap either, and StartButton shows its notice.
  const isButton = !isSimple && canBeStarted(type);
  return (
    <ActionFrame state="selected" {...{ name, display }} onClick={isButton ? start : undefined}>
      {isSimple ? (
        <TickSwitch label={name} checked={isTicked(activity)} {...{ isStarted, start }} />
      ) : (
        <StartButton {...{ type, isStarted }} />
      )}
    </ActionFrame>
  );
}

function StateIcon({ icon, label }: { icon: string; label?: string }) {
  // An icon with a label is read out as an image; one without is hidden from screen readers, as
  // the arrow only decorates.
  const role = label ? { role: "img", "aria-label": label } : { "aria-hidden": true };
  return <span className={`Acti_Action_state icon icon-${icon}`} {...role} />;
}

/** A step starts once. It can be started again when that went wrong, or when it is chosen again. */
function useStart(activity: Activity, type: string) {
  const { operations } = useContext(RootContext);
  const [isStarted, setIsStarted] = useState(false);
  const start = async () => {
    if (isStarted) return;
    setIsStarted(true);
    try {
      if (type === "send") await Util_sleep(500); // people see the row react before the page changes
      // A truthy result leaves isStarted set, so further taps do nothing. A falsy result or an
      // error reaches the reset at the end, and the step can be tried again.
      if (await Acti_startTask(activity, operations.getBus())) return;
    } catch (error) {
      err(error);
      UI_showSnackbar(I18N_pickCurrent({ enGB: "This could not be started. Please try again." }));
    }
    setIsStarted(false);
  };
  return { isStarted, start, reset: () => setIsStarted(false) };
}
