/*
 * Offers the visit in progress to its callers through functions made by `notBuilt`, each given the
 * answer that fits its type.
 */
import { notBuilt } from "../base/not-built.ts";

type VisitLocation = { id: number; [field: string]: unknown };

/** The visit in progress on the older pages. */
export const ActivityStore: {
  getSelectedStore(): VisitLocation | null;
  hasCurrentActivity(): boolean;
  deleteStoreData(): void;
} = {
  getSelectedStore: notBuilt("ActivityStore.getSelectedStore", null),
  hasCurrentActivity: notBuilt("ActivityStore.hasCurrentActivity", false),
  deleteStoreData: notBuilt("ActivityStore.deleteStoreData"),
};

/**
 * `notBuilt` returns a function, hence the second call; `_legacyStore` is not read.
 */
export function Acti_initialise(_legacyStore: unknown): Promise<void> {
  return notBuilt("Acti_initialise", Promise.resolve())();
}
