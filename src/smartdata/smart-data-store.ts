import type { LoadStatus } from "../shell/legacy/dispatcher.ts";
import { notBuilt } from "../shell/not-built.ts";

/** The smart data that the older pages show. */
export const SmartDataStore: {
  getStatus(): LoadStatus;
  getData(): unknown[];
  getOrdering(): unknown[];
  deleteStoreData(): void;
} = {
  getStatus: notBuilt("SmartDataStore.getStatus", "loading"),
  getData: notBuilt("SmartDataStore.getData", []),
  getOrdering: notBuilt("SmartDataStore.getOrdering", []),
  deleteStoreData: notBuilt("SmartDataStore.deleteStoreData"),
};
