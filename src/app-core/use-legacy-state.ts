import { useSyncExternalStore } from "react";
import type { LegacyState } from "../storage/legacy-state/state.ts";
import { store } from "../storage/legacy-state/state-store.ts";

/** Draws the component again when the selected value changes. It must be one that the state holds, not a new record. */
export function useLegacyState<Value>(select: (state: LegacyState) => Value): Value {
  return useSyncExternalStore(store.subscribe, () => select(store.getState()));
}
