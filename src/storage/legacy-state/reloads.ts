/*
 * Redux middleware that turns a request for a list into a database read and then into a "RECEIVE_"
 * action with the rows. A turn number kept for each list decides whether an answer still counts
 * when it arrives.
 */
import type { Middleware } from "@reduxjs/toolkit";
import { err } from "../../base/log/crash-report.ts";
import { Util_hasMetaDelete } from "../legacy-db/meta-flags.ts";
import {
  IDB_actionTypesReadAll,
  IDB_calendarEventsReadAll,
  IDB_campaignsReadAll,
  IDB_formsReadAll,
  IDB_locationFocusListsReadAll,
  IDB_locationsReadAll,
  IDB_reportsReadAll,
  IDB_unitListsReadAll,
  IDB_unitsReadAll,
  IDB_unitTypesReadAll,
  IDB_workflowsReadAll,
} from "../legacy-db/repositories.ts";
import { type LegacyAction, type ListAction, listActions } from "./state.ts";

type Reads = Record<ListAction, () => Promise<any[]>>;

const readLists = (): Reads => ({
  ACTIVITIES: IDB_workflowsReadAll,
  ACTION_TYPES: IDB_actionTypesReadAll,
  // Events marked for deletion are still in the database, but must not show in the list.
  CALENDAR_EVENTS: async () => {
    const events = await IDB_calendarEventsReadAll();
    return events.filter((event) => !Util_hasMetaDelete(event));
  },
  CAMPAIGNS: IDB_campaignsReadAll,
  FOCUS_LISTS: IDB_locationFocusListsReadAll,
  FORMS: IDB_formsReadAll,
  LOCATIONS: IDB_locationsReadAll,
  REPORTS: IDB_reportsReadAll,
  UNITS: IDB_unitsReadAll,
  UNIT_TYPES: IDB_unitTypesReadAll,
  UNIT_LISTS: IDB_unitListsReadAll,
});

/**
 * Reads a list from the legacy database when its "SYNC_" action comes. An answer that a later reload, or the
 * clearing of the lists, has overtaken is dropped: it may hold what the last person saw.
 */
export function reloadLists({ reads = readLists(), reportError = err } = {}): Middleware {
  const lists = Object.keys(listActions) as ListAction[];
  const latest = new Map<ListAction, number>();
  // Two reloads of a list take turns 1 and 2; the check of the first then compares 2 with 1 and
  // fails. Clearing takes a turn without reading, which overtakes whatever is under way.
  const begin = (list: ListAction) => {
    const turn = (latest.get(list) ?? 0) + 1;
    latest.set(list, turn);
    return () => latest.get(list) === turn;
  };

  return ({ dispatch }) => {
    async function reload(list: ListAction): Promise<void> {
      const isLatest = begin(list);
      // Stays empty when the read fails, so the list is then emptied rather than left with its old
      // rows.
      let rows: any[] = [];
      try {
        rows = await reads[list]();
      } catch (error) {
        if (isLatest()) reportError(error, { extra: { list } });
      }
      if (isLatest()) dispatch({ type: `RECEIVE_${list}`, data: rows } satisfies LegacyAction);
    }

    return (next) => (given) => {
      const action = given as LegacyAction;
      // The reducers handle the action before any read begins.
      const result = next(action);
      if (action.type === "common_CLEAR_DATA") lists.forEach(begin);
      const isAsked = (list: ListAction) =>
        action.type === "SYNC_ALL" ? list !== action.except : action.type === `SYNC_${list}`;
      // Not awaited: whoever dispatches gets the result at once, and `reload` catches failed reads
      // itself.
      for (const list of lists.filter(isAsked)) void reload(list);
      return result;
    };
  };
}
