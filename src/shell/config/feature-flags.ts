/*
 * Names the known feature flags and tells whether one is on. The answer is read from the data
 * store at each call, so a flag absent from its list is off.
 */
import { notBuilt } from "../not-built.ts";
import { DS_getData } from "../store/data-store.ts";

export type FeatureFlag =
  | "workflow.versions"
  | "workflow.unitSubjectType"
  | "multi-user-reports-v1"
  | "datetime-element-timezones"
  | "logs/add"
  | "i18n.zh.ru.el.sr"
  | "debug.dump.chunkIndex";

export function Cust_hasFeature(flag: FeatureFlag): boolean {
  return DS_getData().featureFlags.includes(flag);
}

export async function Cust_loadFeatureFlags(): Promise<void> {
  notBuilt("Cust_loadFeatureFlags")();
}

export async function Cust_sync(): Promise<void> {
  notBuilt("Cust_sync")();
}
