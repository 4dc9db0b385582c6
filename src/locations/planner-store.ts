import { notBuilt } from "../base/not-built.ts";

/** What the planner shows. */
export const PlannerStore: { deleteStoreData(): void } = {
  deleteStoreData: notBuilt("PlannerStore.deleteStoreData"),
};
