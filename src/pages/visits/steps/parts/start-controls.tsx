/*
 * Holds the controls at the end of a chosen step's row: a text with an icon for steps that open or
 * send something, and a switch for simple ones. Both take isStarted from the caller and keep no
 * start state of their own.
 */
import { useState } from "react";
import { AppCore__ui__Spinner } from "../../../../app-core/ui/spinner.tsx";
import { AppCore__ui__Toggle } from "../../../../app-core/ui/toggle.tsx";
import { type AreaMessageKey, I18N_translate } from "../../../../i18n/translate.ts";

/**
 * The keys double as the list of known types, because canBeStarted looks them up. A new type needs
 * an entry here, or its row cannot be tapped. "simple" is absent since it uses the switch.
 */
const startTexts: Record<string, AreaMessageKey> = {
  report: "activity.getStarted",
  "simple-unit": "activity.getStarted",
  "unit-form": "activity.getStarted",
  flow: "activity.getStarted",
  note: "activity.addNote",
  send: "activity.finish",
  form: "activity.fillForm",
  "process-flow": "activity.startProcess",
};

/** Whether this release knows the type of the step. */
export const canBeStarted = (type: string) => Object.hasOwn(startTexts, type);

/** Says what a tap on the row does. */
export function StartButton({ type, isStarted }: { type: string; isStarted: boolean }) {
  const text = startTexts[type];
  if (!text) {
    return (
      <span className="Acti_Action_unknown">
        <span className="icon icon-alert-1" />
        {I18N_translate("activity.activityNotRecognised")}
      </span>
    );
  }
  // Only sending shows a spinner and its own text; other types look the same before and after the
  // start.
  const isSending = type === "send" && isStarted;
  return (
    <span className="Acti_Action_start">
      {I18N_translate(isSending ? "activity.finalisingReport" : text)}
      {isSending ? (
        <AppCore__ui__Spinner size={16} thickness={2} color="var(--step-text-color)" />
      ) : (
        <span className="icon icon-right" />
      )}
    </span>
  );
}

type TickProps = { label: string; checked: boolean; isStarted: boolean; start: () => void };

/** Turns at once; a tick that could not be kept turns back. */
export function TickSwitch({ label, checked, isStarted, start }: TickProps) {
  // The value at rest, from before the tap. With checked false, a tap shows true at once, and it
  // stays true even if checked turns true while the start is still running.
  const [before, setBefore] = useState(checked);
  // Follows checked only when no start is running. If the start failed, checked is still false and
  // the switch falls back. The comparison keeps this update during render from looping.
  if (!isStarted && before !== checked) setBefore(checked);
  return <AppCore__ui__Toggle label={label} active={isStarted ? !before : before} onChange={start} />;
}
