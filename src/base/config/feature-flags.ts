import { Serv_send } from "../../api/server-methods.ts";
import { DB_lookup, DB_syncParams } from "../../storage/main-db/lookup.ts";
import { holdSession } from "../../sync/session.ts";
import { WF_clearWorkflows, WF_isFlowWorkflow } from "../../workflows/workflow-store.ts";
import { simpleError } from "../log/crash-report.ts";
import { createLogger } from "../log/create-logger.ts";
import { DS_getData, DS_setData } from "../store/data-store.ts";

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

/** Takes up the flags of the last run. */
export async function Cust_loadFeatureFlags(): Promise<void> {
  try {
    const featureFlags = await DB_lookup("featureFlags").get();
    if (featureFlags) DS_setData("FeatureFlagsLoaded", () => ({ featureFlags }));
  } catch (error) {
    simpleError(error);
  }
}

/** Asks the server for its flags, and prepares for those that are new. Never fails. */
export async function Cust_sync({
  send = Serv_send,
  clearWorkflows = WF_clearWorkflows,
  flowWorkflows = DB_syncParams("syncParamsFlowWorkflows"),
  stored = DB_lookup("featureFlags"),
} = {}): Promise<void> {
  const logger = createLogger("Cust_sync");
  const session = holdSession();
  try {
    const { features }: { features: string[] } = await send("info", {});
    if (!session.isCurrent()) return; // another customer may have other flags
    const known = DS_getData().featureFlags;
    const isNew = (flag: string) => features.includes(flag) && !known.includes(flag);
    if (!features.some(isNew)) {
      logger.log("no new feature flags");
      return;
    }

    if (isNew("workflow.versions")) {
      await clearWorkflows(logger, WF_isFlowWorkflow)();
      await flowWorkflows.reset();
    }
    if (isNew("workflow.unitSubjectType")) {
      logger.log("resync workflows");
      await flowWorkflows.reset();
    }

    DS_setData("FeatureFlagsUpdated", () => ({ featureFlags: features }));
    await stored.set(features);
    logger.log("feature flags saved to idb");
  } catch (error) {
    logger.error(error);
  }
}
