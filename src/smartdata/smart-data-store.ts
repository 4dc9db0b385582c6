/*
 * An object whose methods all come from `notBuilt`. The three getters also pass it a value of
 * their own return type: "loading" or an empty list.
 */
import type { LoadStatus } from "../base/dispatcher.ts";
import { notBuilt } from "../base/not-built.ts";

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
