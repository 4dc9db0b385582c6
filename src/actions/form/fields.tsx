/*
 * Renders the fields of an action's form: assignee, due date, description and, on request, a
 * workflow. The values belong to the parent: a field sends just the keys it changes through
 * `onChange`, and shows the result when the parent passes new `values` down. State kept here is
 * for display alone, namely whether the date warning is hidden and whether the workflow picker is
 * open. `isComplete` decides from the values whether the form can be finished.
 */
import { useId, useState } from "react";
import { classNames } from "../../app-core/class-names.ts";
import type { CommonDeps } from "../../app-core/common-deps.ts";
import { AppCore__ui__Toggle } from "../../app-core/ui/toggle.tsx";
import { AppCore__ui__Warning } from "../../app-core/ui/warning.tsx";
import { Util_isPast } from "../../base/util/dates.ts";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import type { ProcedureWorkflowPair } from "../../workflows/procedure-workflows.ts";
import { AssigneeField } from "./assignee-field.tsx";
import { type ActionFormValues, dayOf, endOfDay, isComplete } from "./values.ts";
import { Actn_WorkflowPicker } from "./workflow-picker.tsx";

type Props = {
  deps: CommonDeps;
  values: ActionFormValues;
  /**
   * Gets a partial object, such as `{ description: "..." }`, which the parent has to merge into
   * its values; replacing them with it would drop the other fields.
   */
  onChange: (changes: Partial<ActionFormValues>) => void;
  /**
   * Without it the form has no workflow part at all, not even the switch.
   */
  fetchWorkflowProcedurePairs?: () => Promise<ProcedureWorkflowPair[]>;
  /** The last try to save it. */
  hasFailed: boolean;
  doneLabel: string;
  onDone: () => void;
  onBack: () => void;
};

/**
 * `named("field")` gives `AppCore__action__ActionFormPage__field`, so the names follow the class
 * of the form's outer element.
 */
const named = (name: string) => `AppCore__action__ActionFormPage__${name}`;

export function ActionFields(props: Props) {
  const { deps, values, onChange, fetchWorkflowProcedurePairs, hasFailed, doneLabel, onDone, onBack } = props;
  const { language } = deps;
  // The button is marked with `aria-disabled` and not `disabled`, so it can still take the focus.
  // What stops an incomplete form is that `onClick` is then undefined; the class and the attribute
  // alone would not.
  const canBeDone = isComplete(values);
  return (
    <div className="AppCore__action__ActionFormPage">
      {hasFailed && (
        <p role="alert" className={named("failure")}>
          {I18N_pick(language, { enGB: "The action could not be saved. Please try again." })}
        </p>
      )}
      <AssigneeField
        deps={deps}
        assignedTo={values.assignedTo}
        onChange={(assignedTo) => onChange({ assignedTo })}
      />
      <DueDate deps={deps} values={values} onChange={onChange} />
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

type FieldProps = Pick<Props, "deps" | "values" | "onChange">;

/**
 * Tells of a past date but does not hold it back: the parent gets the date either way.
 */
function DueDate({ deps: { language }, values, onChange }: FieldProps) {
  // The state says "hidden", so the setter reads the other way round when it gets `false`:
  // `hideWarning(false)` shows the warning.
  const [isWarningHidden, hideWarning] = useState(true);
  // Runs on each change of the input. The check is needed although the input has a `min`, since
  // that limits the picker but not what is typed. `isDateChanged` becomes true even if the person
  // returns to the day that was there at first.
  const change = (day: string) => {
    const date = endOfDay(day);
    hideWarning(!Util_isPast(date));
    onChange({ date, isDateChanged: true });
  };
  return (
    <>
      {!isWarningHidden && (
        <AppCore__ui__Warning
          message={I18N_pick(language, { enGB: "Actions cannot be created for a date in the past" })}
          onClear={() => hideWarning(true)}
        />
      )}
      <label className={named("field")}>
        {I18N_pick(language, { enGB: "Due date" })}
        {/* The field keeps its own text: written back while somebody types, it would lose what is half there. */}
        <input
          type="date"
          className={named("date-input")}
          min={dayOf(new Date())}
          placeholder={I18N_pick(language, { enGB: "Select date" })}
          defaultValue={dayOf(values.date)}
          onChange={({ target }) => change(target.value)}
        />
      </label>
    </>
  );
}

/**
 * The picker reports through the form's own `onChange`, so what it selects must be an object with
 * form keys. It is shown a selection only when both `workflow` and `procedure` are set; one
 * without the other counts as none.
 */
function WorkflowRequest(props: FieldProps & { fetchPairs: () => Promise<ProcedureWorkflowPair[]> }) {
  const { deps, values, onChange, fetchPairs } = props;
  const { workflow, procedure } = values;
  // Read from the values at mount only: a form that opens with a workflow starts with the switch
  // on, and later the switch alone decides.
  const [isAsked, setIsAsked] = useState(!!workflow);
  const id = useId();
  // Clears the pair in both directions. Without that, switching off would hide the picker while
  // its last choice stayed in the values and was saved with the action.
  const ask = (isOn: boolean) => {
    onChange({ workflow: undefined, procedure: undefined });
    setIsAsked(isOn);
  };
  const label = I18N_pick(deps.language, { enGB: "Ask to complete workflow" });
  return (
    <>
      <div className={named("switch")}>
        <span id={id}>{label}</span>
        <AppCore__ui__Toggle active={isAsked} label={label} onChange={ask} />
      </div>
      {isAsked && (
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
