import { configureStore, type EnhancedStore, Tuple } from "@reduxjs/toolkit";
import type { CalendarEvent } from "../rows/calendar-event.ts";
import type { Campaign } from "../rows/campaign.ts";
import { reloadLists } from "./reloads.ts";
import {
  type EntityName,
  type LegacyAction,
  type LegacyEntities,
  type LegacyState,
  legacyRootReducer,
} from "./state.ts";

export type LegacyEntityStore = EnhancedStore<LegacyState, LegacyAction>;

/** The lists, the position and the choices of the older pages. */
export let store: LegacyEntityStore;

export function createLegacyEntityStore(reloads = reloadLists()): LegacyEntityStore {
  store = configureStore({
    reducer: legacyRootReducer,
    // Without the development checks: they walk every record, and complain about each date.
    middleware: () => new Tuple(reloads),
    devTools: false,
  });
  return store;
}

export function selectEntities<Name extends EntityName>(
  state: LegacyState,
  name: Name,
): LegacyEntities[Name] {
  return state.entities[name];
}

/** Whether all lists hold what the device knows. Until then a record that is missing may still come. */
export function selectAreListsRead({ readLists, entities }: LegacyState): boolean {
  return readLists.length === Object.keys(entities).length;
}

/** Resolves when the lists hold what the device knows. */
export function whenListsRead(): Promise<void> {
  return new Promise((resolve) => {
    if (selectAreListsRead(store.getState())) return resolve();
    const stop = store.subscribe(() => {
      if (!selectAreListsRead(store.getState())) return;
      stop();
      resolve();
    });
  });
}

export function selectEntityById<Name extends EntityName>(
  state: LegacyState,
  name: Name,
  id: unknown,
): LegacyEntities[Name][number] | undefined {
  const entity = state.entities[name].find((record: LegacyEntities[Name][number]) => record.id === id);
  if (!entity) console.log("failed to find entity", name, id, state.entities);
  return entity;
}

/** The last position that the device reported; null while it reports none. */
export function selectCoordinates({ common }: LegacyState): { lat: number | null; lon: number | null } {
  return { lat: common.lat, lon: common.lon };
}

export function selectReportEventId({ activity }: LegacyState): CalendarEvent["id"] | null {
  return activity.reportEvent?.id ?? null;
}

export function selectReportEventCampaign(state: LegacyState): Campaign | null | undefined {
  const campaign = state.activity.reportEvent?.campaign;
  return campaign === undefined || campaign === null ? null : selectEntityById(state, "campaigns", campaign);
}
