import { useState, useSyncExternalStore } from "react";
import type { PageStore } from "../base/page-store.ts";

/** Draws the component again with each change of the store. */
export function usePageStore(store: PageStore<any>): void {
  const [follow] = useState(() => (onChange: () => void) => {
    store.addChangeListener(onChange);
    return () => store.removeChangeListener(onChange);
  });
  useSyncExternalStore(follow, () => store.changes);
}
