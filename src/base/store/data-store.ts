import { Logg_trackEvent } from "../log/analytics.ts";
import { simpleError } from "../log/crash-report.ts";
import { EventBus } from "../util/event-bus.ts";
import { type AppData, DS_initialData } from "./app-data.ts";
import type { DataEvent } from "./events.ts";

const appData: AppData = DS_initialData();
const changes = new EventBus<void>();

/** The live record: always the same object. Read it, never assign to it. */
export function DS_getData(): AppData {
  return appData;
}

export function DS_setData(event: DataEvent, update: (data: AppData) => Partial<AppData>): void {
  Logg_trackEvent("DataSet", { label: event });
  Object.assign(appData, update(appData));
  changes.dispatch(undefined, simpleError);
}

export function dataSubscribe(onChange: () => void): void {
  changes.subscribe(onChange);
}

export function dataUnsubscribe(onChange: () => void): void {
  changes.unsubscribe(onChange, simpleError);
}
