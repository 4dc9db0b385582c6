/*
 * Draws the fields of the action form and reports what people enter. The values belong to the
 * page: each field sends its part through onChange and gets the merged values back, except the
 * date field, which holds its own text. isComplete decides whether the done button works. The
 * workflow part appears when a loader for the pairs is given.
 */
import { useId, useState } from "react";
import { classNames } from "../../../app-core/class-names.ts";
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__ui__Toggle } from "../../../app-core/ui/toggle.tsx";
import { AppCore__ui__Warning } from "../../../app-core/ui/warning.tsx";
import { Util_isPast, Util_withWholeYear } from "../../../base/util/dates.ts";
import type { ProcedureWorkflowPair } from "../../../domain/workflows/procedure-workflows.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { AssigneeField } from "./assignee-field.tsx";
import { type ActionFormValues, dayOf, endOfDay, isComplete } from "./values.ts";
import { Actn_WorkflowPicker } from "./workflow-picker.tsx";

type Props = {
  deps: CommonDeps;
  values: ActionFormValues;
  /**
   * Takes just the values that changed; the page merges them into the rest.
   */
  onChange: (changes: Partial<ActionFormValues>) => void;
  fetchWorkflowProcedurePairs?: () => Promise<ProcedureWorkflowPair[]>;
  /** Whether the action could not be saved the last time. */
  hasFailed: boolean;
  doneLabel: string;
  onDone: () => void;
  onBack: () => void;
};

const named = (name: string) => `AppCore__action__ActionFormPage__${name}`;

export function ActionFields(props: Props) {
  const { deps, values, onChange, fetchWorkflowProcedurePairs, hasFailed, doneLabel, onDone, onBack } = props;
  const { language } = deps;
  // True means hidden, so hideWarning(false) shows the warning. It starts hidden, and an overdue
  // action therefore opens without one.
  const [isWarningHidden, hideWarning] = useState(true);
  // The done button gets aria-disabled and loses its click handler, but not the disabled
  // attribute, so it can still take the focus.
  const canBeDone = isComplete(values);
  const changeDay = (day: string) => {
    // A year typed as 49 comes from the field as "0049" and is widened to 2049. Taking the end of
    // the day lets today pass as not yet over. An empty field gives an invalid date, which
    // isComplete refuses.
    const date = endOfDay(Util_withWholeYear(day));
    hideWarning(!Util_isPast(date));
    // Once set, the mark stays: putting the old overdue date back does not make the action
    // complete again.
    onChange({ date, isDateChanged: true });
  };
  return (
    <div className="AppCore__action__ActionFormPage">
      {hasFailed && (
        <p role="alert" className={named("failure")}>
          {I18N_pick(language, { enGB: "The action could not be saved. Please try again." })}
        </p>
      )}
      {!isWarningHidden && (
        <AppCore__ui__Warning
          message={I18N_pick(language, { enGB: "Actions cannot be created for a date in the past" })}
          onClear={() => hideWarning(true)}
        />
      )}
      <AssigneeField
        deps={deps}
        assignedTo={values.assignedTo}
        onChange={(assignedTo) => onChange({ assignedTo })}
      />
      <label className={named("field")}>
        {I18N_pick(language, { enGB: "Due date" })}
        {/* The field keeps its own text: a value that is set while somebody types would delete half a date. */}
        <input
          type="date"
          className={named("date-input")}
          min={dayOf(new Date())}
          placeholder={I18N_pick(language, { enGB: "Select date" })}
          defaultValue={dayOf(values.date)}
          onChange={({ target }) => changeDay(target.value)}
          onBlur={({ target }) => {
            // The widened year is written into the field only on leaving it, when nobody is typing
            // any more. Setting the value from code does not run onChange, and need not, since
            // changeDay has already reported the same day.
            const day = Util_withWholeYear(target.value);
            if (day !== target.value) target.value = day;
          }}
        />
      </label>
      <label className={named("field")}>
        {I18N_pick(language, { enGB: "Add description" })}
        <textarea
          rows={4}
          placeholder={I18N_pick(language, { enGB: "Write a description" })}
          value={values.description}
          onChange={({ target }) => onChange({ description: target.value })}
        />
      </label>
      {fetchWorkflowProcedurePairs && (
        <WorkflowRequest {...{ deps, values, onChange }} fetchPairs={fetchWorkflowProcedurePairs} />
      )}
      <div className={named("buttons")}>
        <button type="button" onClick={onBack}>
          {I18N_pick(language, { enGB: "Cancel" })}
        </button>
        <button
          type="button"
          className={classNames("primary", !canBeDone && "disabled")}
          aria-disabled={!canBeDone}
          onClick={canBeDone ? onDone : undefined}
        >
          {doneLabel}
        </button>
      </div>
    </div>
  );
}

type WorkflowProps = Pick<Props, "deps" | "values" | "onChange"> & {
  fetchPairs: () => Promise<ProcedureWorkflowPair[]>;
};

function WorkflowRequest(props: WorkflowProps) {
  const { deps, values, onChange, fetchPairs } = props;
  // The picker gets a selection only when both halves are there. What it selects can go to
  // onChange unchanged, because a pair has the same two keys as the form values.
  const { isWorkflowAsked = false, workflow, procedure } = values;
  const id = useId();
  // Switching either way clears the pair, so a workflow that was chosen before the switch went off
  // is neither kept in the values nor back when it goes on again.
  const ask = (isOn: boolean) =>
    onChange({ isWorkflowAsked: isOn, workflow: undefined, procedure: undefined });
  const label = I18N_pick(deps.language, { enGB: "Ask to complete workflow" });
  return (
    <>
      <div className={named("switch")}>
        <span id={id}>{label}</span>
        <AppCore__ui__Toggle active={isWorkflowAsked} label={label} onChange={ask} />
      </div>
      {isWorkflowAsked && (
        <Actn_WorkflowPicker
          deps={deps}
          label={I18N_pick(deps.language, { enGB: "Add workflow" })}
          selected={workflow && procedure && { workflow, procedure }}
          fetchPairs={fetchPairs}
          onSelect={onChange}
        />
      )}
    </>
  );
}
