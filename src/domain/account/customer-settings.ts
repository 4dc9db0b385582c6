import { Serv_send } from "../../api/server-methods.ts";
import type { ServerPrefs } from "../../base/config/server-prefs.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Util_isNil } from "../../base/util/functions.ts";
import { DB_lookup, DB_syncParams } from "../../storage/main-db/lookup.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { holdSession } from "../../sync/session.ts";
import { WF_clearWorkflows, WF_isFlowWorkflow } from "../workflows/workflow-store.ts";

/** Rejects when the call fails: one lost request must not look like a customer without preferences. */
export async function Cust_fetchServerPreferences({ send = Serv_send } = {}): Promise<ServerPrefs> {
  const answer = await send("serverPreferences.get", {});
  const preferences: unknown = answer?.preferences;
  if (!Array.isArray(preferences)) return {};
  return Object.fromEntries(preferences.map(({ type, data }) => [type, data]));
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
      // Numbered ones are versions already: only the answer with the flags was lost when they came.
      const hasNoVersion = (workflow: Workflow) =>
        WF_isFlowWorkflow(workflow) && Util_isNil(workflow.numberOfVersions);
      await clearWorkflows(logger, hasNoVersion)();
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
