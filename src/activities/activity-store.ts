import { notBuilt } from "../shell/not-built.ts";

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

export const Acti_initialise: (legacyStore: unknown) => Promise<void> = notBuilt(
  "Acti_initialise",
  Promise.resolve(),
);
