/*
 * Turns a selection into a call, with at most one start pending. A tap only changes state; the
 * effect then makes the call, or waits while isStarting is true and runs again when it turns
 * false.
 */
import { useEffect, useRef, useState } from "react";
import { err } from "../../../base/log/crash-report.ts";
import { isDeepEqual } from "../../../engine/deep-equal.ts";

type StartedWorkflow = { workflowId: number; procedureId: number };

export type WorkflowSelection =
  | { type: "inProgress"; value?: undefined }
  | { type: "procedureWorkflow" | "recentlyUsed"; value: StartedWorkflow };

type Actions = {
  onWorkflowSelect: (workflowId: number, procedureId: number) => Promise<void>;
  onInProgressSelect: () => void;
};

/** Starts what is selected, one after the other. Whoever opened the dialog closes it after a success. */
export function useStart({ onWorkflowSelect, onInProgressSelect }: Actions) {
  const [selected, setSelected] = useState<WorkflowSelection | null>(null);
  const [isStarting, setIsStarting] = useState(false);
  const [hasFailed, setHasFailed] = useState(false);
  // The selection last handed over, compared by identity. After a success it stays selected while
  // isStarting turns false, and without this the effect would start it again.
  const submitted = useRef<WorkflowSelection>(null);

  useEffect(() => {
    if (isStarting || !selected || selected === submitted.current) return;
    submitted.current = selected;
    // This callback gives no promise, so there is nothing to wait for and isStarting stays false.
    if (selected.type === "inProgress") return onInProgressSelect();
    const { workflowId, procedureId } = selected.value;
    setIsStarting(true);
    setHasFailed(false);
    onWorkflowSelect(workflowId, procedureId)
      .catch((error) => {
        err(error, { extra: { workflowId, procedureId } });
        setHasFailed(true);
        // Another row tapped meanwhile is kept and starts next.
        setSelected((current) => (current === selected ? null : current)); // the next tap tries again
      })
      .finally(() => setIsStarting(false));
  }, [selected, isStarting, onWorkflowSelect, onInProgressSelect]);

  /** A second tap on the same row takes the first one back. */
  const select = (selection: WorkflowSelection) =>
    setSelected((current) => (isDeepEqual(current, selection) ? null : selection));
  return { selected, select, isStarting, hasFailed };
}
