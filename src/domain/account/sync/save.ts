import { Cust_isSingleLocationMode } from "../../../base/config/preferences.ts";
import { simpleError } from "../../../base/log/crash-report.ts";
import type { Logger } from "../../../base/log/logger.ts";
import { I18N_syncLanguage } from "../../../i18n/server-language.ts";
import type { LegacyStore } from "../../../storage/legacy-db/legacy-store.ts";
import { IsolatedSteps } from "../../../sync/isolated-steps.ts";
import {
  Imag_cacheImages,
  Imag_cacheMissingImages,
  Imag_unitImageUrls,
} from "../../../sync/pictures/image-cache.ts";
import type { SyncSession } from "../../../sync/session.ts";
import { Sync_uploadTimelineEvents } from "../../locations/upload-timeline-events.ts";
import { Cale_sync } from "../../planner/calendar-sync.ts";
import { Post_sync } from "../../posts/sync.ts";
import { Sync_uploadSmartData } from "../../smart-data/upload-smart-data.ts";
import { Rpts_upload } from "../../visits/upload-reports.ts";
import { Auth_checkInactivity } from "../inactivity.ts";
import { Sync_processFlows, Sync_syncCommon } from "./common.ts";
import { Logg_sync } from "./logs.ts";
import { Sync_purgeExpiredData } from "./save/expired-data.ts";
import { storeLocations } from "./save/new-locations.ts";
import { listsInAnyOrder, storeList } from "./save/server-lists.ts";
import { showStored } from "./save/show-stored.ts";
import { Sync_uploadConfirmedActions, Sync_uploadPoints } from "./save/small-queues.ts";
import type { SyncData } from "./save/sync-data.ts";

/**
 * Stores what came down since a time of the server until its present `time`, and sends what waits, side by side. Gives
 * whether all that came down is stored: if not, it has to come again.
 */
export async function Sync_saveData(
  logger: Logger,
  legacyStore: LegacyStore,
  { response }: { response: SyncData },
  { since, time }: { since: number; time: number },
  session: SyncSession,
): Promise<boolean> {
  const steps = new IsolatedSteps(logger, session);
  const isMultiLocation = !Cust_isSingleLocationMode();
  const store = (list: keyof typeof storeList) => steps.store(() => storeList[list](response));

  const locationsStored = steps.store(() => storeLocations(legacyStore, response, since));
  const listsStored = Promise.all(listsInAnyOrder.map(store));
  store("fixes");

  steps.run(async () => {
    await listsStored;
    await Sync_uploadSmartData(session);
  });

  // Planned visits are sent before reports, which name them.
  const reportsSent = steps.run(async () => {
    await steps.run(() => Cale_sync());
    await Rpts_upload(session);
  });

  // Forms and timelines name the locations that they belong to. A timeline also tells of the reports just sent.
  const formsStored = steps.run(async () => {
    if (!(await locationsStored)) return;
    if (isMultiLocation)
      steps.run(async () => {
        await reportsSent;
        await Sync_uploadTimelineEvents(legacyStore, session, time);
      });
    await store("forms");
  });
  steps.run(async () => {
    await Promise.all([listsStored, formsStored]);
    await Sync_purgeExpiredData(legacyStore, { response }, time);
  });

  // Process flows are shown in the customer's own words.
  steps.store(async () => {
    if (!(await I18N_syncLanguage(response.language))) steps.isAllStored = false; // it has reported why
    session.check();
    await Sync_processFlows(since);
  });

  // Posts are sent after reports, each of which takes its own post along.
  steps.run(async () => {
    await reportsSent;
    session.check();
    void Auth_checkInactivity();
    await Post_sync();
  });

  steps.run(() => Sync_uploadConfirmedActions(session));
  steps.run(() => Sync_syncCommon(logger));
  steps.run(() => Sync_uploadPoints(session));
  void Logg_sync(); // nobody waits for the logs

  logger.log("waiting for parallel syncs");
  await steps.settle();
  logger.log("syncs complete");
  if (!session.isCurrent()) return false;
  showStored(legacyStore, response, since);
  if (isMultiLocation)
    Imag_cacheImages(Imag_unitImageUrls((response.units ?? []) as any[])).catch(simpleError);
  Imag_cacheMissingImages().catch(simpleError);
  return steps.isAllStored;
}
