import { AppDispatcher, type LoadStatus, PageStore } from "../../base/dispatcher.ts";

export type StorageQuota =
  | { status: Exclude<LoadStatus, "success" | "failure"> }
  | { status: "success"; usedBytes: number; grantedBytes: number }
  | { status: "failure"; message: string };

const atStart = () => ({
  page: "info",
  /** "menu", or the id of the page that a small screen shows in its place. */
  focus: "menu",
  /** What the person has chosen and not saved yet; empty while they have chosen nothing. */
  audio: "",
  tactile: "",
  quota: { status: "ready" } as StorageQuota,
});

/** What the settings screen shows, for as long as the app runs or until the person leaves. */
class SettingsViewStore extends PageStore {
  #view = atStart();

  getPage = () => this.#view.page;
  getFocus = () => this.#view.focus;
  getAudio = () => this.#view.audio;
  getTactile = () => this.#view.tactile;
  getQuota = () => this.#view.quota;

  setPage(page: string): void {
    this.#view.page = page;
  }

  setFocus(focus: string): void {
    this.#view.focus = focus;
  }

  setAudio(audio: string): void {
    this.#view.audio = audio;
  }

  setTactile(tactile: string): void {
    this.#view.tactile = tactile;
  }

  setQuota(quota: StorageQuota): void {
    this.#view.quota = quota;
  }

  deleteStoreData(): void {
    this.#view = atStart();
  }
}

export const SettingsStore = new SettingsViewStore();

AppDispatcher.register(({ actionType, data }) => {
  if (!actionType) {
    throw new Error("Attempting to dispatch an undefined action. Please check your Sett.");
  }
  switch (actionType) {
    case "SET_PAGE":
      SettingsStore.setPage(data);
      break;
    case "SET_FOCUS":
      SettingsStore.setFocus(data);
      break;
    case "SET_AUDIO":
      SettingsStore.setAudio(data);
      break;
    case "SET_TACTILE":
      SettingsStore.setTactile(data);
      break;
    case "SET_QUOTA":
      SettingsStore.setQuota(data);
      break;
    case "UPDATE_USER":
      break; // the person's record is in the global store: the screen only has to look again
    default:
      return;
  }
  SettingsStore.emitChange();
});
