import type { Store } from "@reduxjs/toolkit";
import { debug } from "../../base/log/debug.ts";
import { type DateValue, Util_unixTime } from "../../base/util/date-value.ts";
import { Util_fireWindowEvent } from "../../base/window-events.ts";
import type { LegacyAction, LegacyState } from "../legacy-state/state.ts";
import type { localKeys } from "../stored-data.ts";
import { IDB_currentConnection, IDB_setConnection, type LegacyConnection } from "./connection.ts";
import { IDB_lastUpdateName } from "./schema.ts";

type UnixTime = Extract<DateValue, { dateType: "IUnixTime" }>;

/** The text that local storage holds after `undefined` was stored. */
const nothing = "undefined";

/** What the older code works with: its database, its lists and the times of the last syncs. */
export class LegacyStore {
  readonly getState: () => LegacyState;
  readonly dispatch: (action: LegacyAction) => LegacyAction;
  /** The time of each last sync by name, in milliseconds. */
  lastDBupdate: Record<string, number | null> = {};
  #timesSet = new Map<string, number>();

  constructor(db: LegacyConnection, lists: Store<LegacyState, LegacyAction>) {
    this.db = db;
    this.getState = lists.getState;
    this.dispatch = lists.dispatch;
    this.#readLastUpdates();
  }

  /** The connection that every read and write uses. */
  get db(): LegacyConnection {
    return IDB_currentConnection!;
  }

  set db(connection: LegacyConnection) {
    IDB_setConnection(connection);
  }

  /** Reads the times anew before each use: another tab may have set some of them. */
  #readLastUpdates(): void {
    this.lastDBupdate = this.getObj(this.getLastUpdateName()) ?? {};
  }

  getlastDBupdate(name: string): UnixTime {
    this.#readLastUpdates();
    return Util_unixTime(Number(this.lastDBupdate[name]) || 0);
  }

  setlastDBupdate(name: string, time: UnixTime): void {
    this.#readLastUpdates();
    this.lastDBupdate[name] = time.value;
    this.setObj(this.getLastUpdateName(), this.lastDBupdate);
    this.#timesSet.set(name, this.countUpdates(name) + 1);
  }

  /** How often the time was set: whoever is about to set it sees whether somebody else did meanwhile. */
  countUpdates(name: string): number {
    return this.#timesSet.get(name) ?? 0;
  }

  getLastUpdateName(): typeof IDB_lastUpdateName {
    return IDB_lastUpdateName;
  }

  getObj(key: string): any {
    debug("qel:localStorage")(`get ${key}`);
    const text = localStorage.getItem(key);
    return text === null || text === nothing ? undefined : JSON.parse(text);
  }

  setObj(key: keyof typeof localKeys | typeof IDB_lastUpdateName, value: unknown): void {
    debug("qel:localStorage")(`set ${key}`);
    try {
      localStorage.setItem(key, JSON.stringify(value) ?? nothing);
    } catch (error) {
      if (/QuotaExceededError|QUOTA_EXCEEDED_ERR/.test(String(error))) {
        Util_fireWindowEvent("mure.QuotaExceededError");
      }
      throw error;
    }
  }

  removeObj(key: string): boolean {
    try {
      localStorage.removeItem(key);
      return true;
    } catch {
      return false;
    }
  }

  logout(): void {
    this.lastDBupdate = {};
    this.removeObj(this.getLastUpdateName());
  }
}

export let IDB_currentLegacyStore: LegacyStore | undefined;

export async function IDB_createLegacyStore(
  connection: LegacyConnection,
  lists: Store<LegacyState, LegacyAction>,
): Promise<LegacyStore> {
  IDB_currentLegacyStore = new LegacyStore(connection, lists);
  return IDB_currentLegacyStore;
}
