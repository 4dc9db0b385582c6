import { notBuilt } from "../shell/not-built.ts";

/** What the planner shows. */
export const PlannerStore: { deleteStoreData(): void } = {
  deleteStoreData: notBuilt("PlannerStore.deleteStoreData"),
};
