import { type AppData, DS_initialData } from "./app-data.ts";

const appData: AppData = DS_initialData();

/** The live record: always the same object. Read it, never assign to it. */
export function DS_getData(): AppData {
  return appData;
}
