import { AppDispatcher, type LoadStatus } from "../../base/dispatcher.ts";
import { actionHandler, PageStore } from "../../base/page-store.ts";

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
export const SettingsStore = new PageStore(atStart);

const { setter } = SettingsStore;

const changes = {
  SET_PAGE: setter("page"),
  SET_FOCUS: setter("focus"),
  SET_AUDIO: setter("audio"),
  SET_TACTILE: setter("tactile"),
  SET_QUOTA: setter("quota"),
  UPDATE_USER: () => {}, // the person's record is in the global store: the screen only has to look again
};

AppDispatcher.register(
  actionHandler(SettingsStore, changes, {
    complaint: "Attempting to dispatch an undefined action. Please check your Sett.",
  }),
);
