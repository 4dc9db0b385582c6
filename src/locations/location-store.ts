import { notBuilt } from "../base/not-built.ts";

/** The location that the older pages show. */
export const LocationStore: { deleteStoreData(): void } = {
  deleteStoreData: notBuilt("LocationStore.deleteStoreData"),
};
