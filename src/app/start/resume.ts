/*
 * Takes the app through a return to the foreground, one awaited step after the other: first the
 * result that the event carries, then an update, the inactivity check and at last the sync. If the
 * update or the check rejects, no sync follows. Those three steps are parameters, so that tests
 * can replace them.
 */
import type { Bus } from "../../base/bus.ts";
import { Plat_acceptResumeResult, type ResumeResult } from "../../base/device/recovery.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Auth_checkInactivity } from "../../domain/account/inactivity.ts";
import { Auth_getStatus } from "../../session/state.ts";
import { Sync_sync } from "../../sync/ask.ts";
import { applyUpdateAtResume } from "./apply-update.ts";
import { loadEnded } from "./milestones.ts";
import { tellIfCaptureIsLeft } from "./untaken-capture.ts";

type ResumeEvent = Event & { pendingResult?: ResumeResult | null };

/** The person comes back to the app. */
export async function App_onResume(
  bus: Bus,
  event: ResumeEvent,
  { applyUpdate = applyUpdateAtResume, checkInactivity = Auth_checkInactivity, sync = Sync_sync } = {},
): Promise<void> {
  Logg_trackEvent("Start", { label: "OnResume" });
  DS_setData("ResumeEventFired", ({ user }) => ({ forcedLogoutCanLogoutWithoutWarning: !user }));
  Plat_acceptResumeResult(event.pendingResult);
  void tellIfCaptureIsLeft();
  await applyUpdate();
  await checkInactivity();
  await Util_sleep(300);
  await loadEnded.promise; // the start sets up the sync
  // Asked only here, because the sign-in may have changed during the waits above.
  if (Auth_getStatus() === "complete") await sync("App resumed", bus);
}
