import { type LegacyEntities, type ListAction, listActions } from "../src/storage/legacy-state/state.ts";
import { store } from "../src/storage/legacy-state/state-store.ts";

/** Fills the lists of the older pages as a reading of the device does: those that are not given are empty. */
export function receiveLists(lists: Partial<LegacyEntities> = {}): void {
  for (const [action, name] of Object.entries(listActions)) {
    store.dispatch({ type: `RECEIVE_${action as ListAction}`, data: lists[name] ?? [] });
  }
}
