/*
 * Holds the smart data on show in one store and changes it through actions from the dispatcher.
 * SET_DETAILS is stored by the registered callback itself, and other actions go to the handler
 * made from `changes`. Adding, editing and deleting share one helper that maps over the groups and
 * puts new group objects in the store.
 */
import { AppDispatcher, type LoadStatus } from "../../base/dispatcher.ts";
import { actionHandler, PageStore } from "../../base/page-store.ts";
import type { SmartDataItem, SmartDataOrdering, SmartDataSpec } from "../../storage/rows/smart-data.ts";
import { SD_referenceKey, type SmartDataGroup, type SmartDataRequest } from "./records.ts";
import { presentId } from "./uploaded-ids.ts";

const atStart = () => ({
  details: [] as SmartDataRequest[],
  data: [] as SmartDataGroup[],
  ordering: [] as SmartDataOrdering[],
  status: "loading" as LoadStatus,
});

/** The smart data of the last load, whichever page asked for it. */
export const SmartDataStore = new PageStore(atStart);

type Item = SmartDataItem;

function changeItems(change: (items: Item[], group: SmartDataGroup) => Item[]): void {
  const data = SmartDataStore.get().data.map((group) => ({ ...group, data: change(group.data, group) }));
  SmartDataStore.change({ data });
}

const { setter } = SmartDataStore;

const changes = {
  SET_RESULTS: setter("data"),
  SET_ORDERING: setter("ordering"),
  SET_STATUS: setter("status"),
  /** To each group of these subjects. What is learnt about others does not belong on the page. */
  ADD({ target, data: item }: { target: SmartDataSpec; data: Item }) {
    // Compared by key because two specs that name the same subjects are separate objects.
    const key = SD_referenceKey(target);
    changeItems((items, { spec }) => (SD_referenceKey(spec) === key ? [...items, item] : items));
  },
  EDIT({ id, data: fields }: { id: Item["id"]; data: Partial<Item> }) {
    // Both sides go through presentId. Once "local" has been uploaded as 99, an action with either
    // id finds the item, whichever of the two the list still holds.
    const edited = presentId(id);
    changeItems((items) =>
      items.map((item) => (presentId(item.id) === edited ? { ...item, ...fields } : item)),
    );
  },
  DELETE(id: Item["id"]) {
    const deleted = presentId(id);
    changeItems((items) => items.filter((item) => presentId(item.id) !== deleted));
  },
};

const handle = actionHandler(SmartDataStore, changes, {
  complaint: "Attempting to dispatch an undefined action. Please check your constants.",
});

AppDispatcher.register((action) => {
  // `changes` has no entry for this action, so it must not reach `handle`.
  if (action.actionType === "SET_DETAILS") SmartDataStore.change({ details: action.payload });
  else handle(action);
});
