import { AppDispatcher, type LoadStatus, PageStore } from "../../base/dispatcher.ts";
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
class SmartDataPageStore extends PageStore {
  #state = atStart();

  getDetails = () => this.#state.details;
  getData = () => this.#state.data;
  getOrdering = () => this.#state.ordering;
  getStatus = () => this.#state.status;

  setDetails(details: SmartDataRequest[]): void {
    this.#state.details = details;
  }

  setData(data: SmartDataGroup[]): void {
    this.#state.data = data;
  }

  setOrdering(ordering: SmartDataOrdering[]): void {
    this.#state.ordering = ordering;
  }

  setStatus(status: LoadStatus): void {
    this.#state.status = status;
  }

  /** Adds the item to each group of these subjects. What is learnt about others does not belong on the page. */
  add(spec: SmartDataSpec, item: SmartDataItem): void {
    const key = SD_referenceKey(spec);
    this.#changeItems((items, group) => (SD_referenceKey(group.spec) === key ? [...items, item] : items));
  }

  edit(id: SmartDataItem["id"], fields: Partial<SmartDataItem>): void {
    const edited = presentId(id);
    this.#changeItems((items) =>
      items.map((item) => (presentId(item.id) === edited ? { ...item, ...fields } : item)),
    );
  }

  delete_(id: SmartDataItem["id"]): void {
    const deleted = presentId(id);
    this.#changeItems((items) => items.filter((item) => presentId(item.id) !== deleted));
  }

  deleteStoreData(): void {
    this.#state = atStart();
  }

  #changeItems(change: (items: SmartDataItem[], group: SmartDataGroup) => SmartDataItem[]): void {
    this.setData(this.getData().map((group) => ({ ...group, data: change(group.data, group) })));
  }
}

export const SmartDataStore = new SmartDataPageStore();

AppDispatcher.register(({ actionType, data, payload }) => {
  if (!actionType) {
    throw new Error("Attempting to dispatch an undefined action. Please check your constants.");
  }
  switch (actionType) {
    case "SET_DETAILS":
      SmartDataStore.setDetails(payload);
      return;
    case "SET_RESULTS":
      SmartDataStore.setData(data);
      break;
    case "SET_ORDERING":
      SmartDataStore.setOrdering(data);
      break;
    case "SET_STATUS":
      SmartDataStore.setStatus(data);
      break;
    case "EDIT":
      SmartDataStore.edit(data.id, data.data);
      break;
    case "ADD":
      SmartDataStore.add(data.target, data.data);
      break;
    case "DELETE":
      SmartDataStore.delete_(data);
      break;
    default:
      return;
  }
  SmartDataStore.emitChange();
});
