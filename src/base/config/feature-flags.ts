/*
 * Looks a flag up in the store's list on each call, so a changed list counts from the next call
 * on.
 */
import { DS_getData } from "../store/get-data.ts";

type FeatureFlag =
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
