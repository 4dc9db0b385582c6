import { useSyncExternalStore } from "react";
import { Rpts_addChangeListener, Rpts_removeChangeListener } from "../../../domain/visits/report-state.ts";

let changes = 0;
Rpts_addChangeListener(() => {
  changes += 1;
});

function subscribe(onChange: () => void): () => void {
  Rpts_addChangeListener(onChange);
  return () => Rpts_removeChangeListener(onChange);
}

/** Draws the component again whenever the open report has changed: the report itself is read while drawing. */
export function useReportChanges(): void {
  useSyncExternalStore(subscribe, () => changes);
}

/** For a component that depends on one thing only: it is drawn again when that has changed. */
export function useOfReport<Value>(read: () => Value): Value {
  return useSyncExternalStore(subscribe, read);
}
