/*
 * Describes the app's run-time state and builds its starting value. The store takes that value
 * once, when its module loads, and from then on changes the same object in place. An update
 * replaces the fields that it names and leaves the others as they were.
 */
import type { ReactNode } from "react";
import type { ServerPrefs } from "../config/server-prefs.ts";
import type { AuthState, Customer, User } from "./session-records.ts";

/** How far a long operation has come. */
type Progress<Status extends string> = { status: Status; error?: unknown };

type DialogProps = {
  open: boolean;
  onRequestClose?: (...args: any[]) => void;
  /**
   * Lets a dialog carry further props of its own, whose types are not checked here.
   */
  [own: string]: unknown;
};

/** The app's run-time state: one record, changed only through `DS_setData`. */
export type AppData = {
  accessToken: string | null;
  appCenterMetricsDisabled: boolean;
  auth: AuthState;
  cleanse: Progress<"ready" | "in-progress" | "failure">;
  customer: Customer | null;
  dialog: { props: DialogProps; content: ReactNode };
  featureFlags: string[];
  forcedLogoutCanLogoutWithoutWarning: boolean;
  forcedLogoutCount: number;
  idbConnectionStatus: "closed" | "open";
  languageOverrides: Record<string, string>;
  lastSyncTime: number;
  menuLeftIsOpen: boolean;
  menuRightIsOpen: boolean;
  /**
   * The number 5 and the text "5" are different entries to `includes`, so compare ids in the type
   * they came in.
   */
  unreadNotifications: (number | string)[];
  onLoad: Progress<"loading" | "success" | "failure">;
  safeLogout: Progress<"ready" | "in-progress" | "failure">;
  pathname: string;
  postToScrollTo: string | null;
  screenWidth: number;
  /**
   * Starts as an empty object, so readers must expect any preference to be absent.
   */
  serverPrefs: ServerPrefs;
  slugs: Record<string, string>;
  /** The language whose texts are at hand: screens are drawn again with them. */
  textsIn: string;
  snackbarMessages: string[];
  snackbarIsSwitching: boolean;
  syncInterval: number;
  todoSyncTime: number;
  activeUnitIds: Set<number>;
  /**
   * Null at the start, like `customer`; readers have to allow for it.
   */
  user: User | null;
  shouldResync: boolean;
  skipPrivacyPolicyPrompt: boolean;
};

/**
 * Makes new arrays, objects and a new set on each call, so two results share none of them.
 */
export function DS_initialData(): AppData {
  // Where there is no `location` or `screen`, as under plain Node, the path falls back to "/" and
  // the width to 0.
  return {
    accessToken: null,
    appCenterMetricsDisabled: false,
    auth: { status: "ready" },
    cleanse: { status: "ready" },
    customer: null,
    dialog: { props: { open: false }, content: null },
    featureFlags: [],
    forcedLogoutCanLogoutWithoutWarning: false,
    forcedLogoutCount: 0,
    idbConnectionStatus: "closed",
    languageOverrides: {},
    lastSyncTime: 0,
    menuLeftIsOpen: false,
    menuRightIsOpen: false,
    unreadNotifications: [],
    onLoad: { status: "loading" },
    safeLogout: { status: "ready" },
    pathname: globalThis.location?.pathname ?? "/",
    postToScrollTo: null,
    screenWidth: globalThis.screen?.width ?? 0,
    serverPrefs: {},
    slugs: {},
    textsIn: "",
    snackbarMessages: [],
    snackbarIsSwitching: false,
    syncInterval: 60_000,
    todoSyncTime: 0,
    activeUnitIds: new Set(),
    user: null,
    shouldResync: false,
    skipPrivacyPolicyPrompt: true,
  };
}
