/*
 * Merges an update into the one live record and then tells the subscribers, who get no data and
 * read the record themselves.
 */
import { Logg_trackEvent } from "../log/analytics.ts";
import { simpleError } from "../log/crash-report.ts";
import { EventBus } from "../util/event-bus.ts";
import type { AppData } from "./app-data.ts";
import type { DataEvent } from "./events.ts";
import { DS_getData } from "./get-data.ts";

const changes = new EventBus<void>();

export function DS_setData(event: DataEvent, update: (data: AppData) => Partial<AppData>): void {
  Logg_trackEvent("DataSet", { label: event });
  const data = DS_getData();
  // The merge is shallow: a nested object is replaced whole. If `update` throws, nothing has
  // changed yet.
  Object.assign(data, update(data));
  changes.dispatch(undefined, simpleError);
}

export function dataSubscribe(onChange: () => void): void {
  changes.subscribe(onChange);
}

export function dataUnsubscribe(onChange: () => void): void {
  changes.unsubscribe(onChange, simpleError);
}
