import { ssoBaseUrl } from "../../base/config/sso-base-url.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Util_second } from "../../base/util/time.ts";
import { presentOwner } from "../../session/work-owner.ts";
import { Sync_whenIdle } from "../../sync/ask.ts";
import { whileWorkIsKept } from "../../sync/session.ts";
import { Post_sync } from "../posts/sync.ts";
import { Flow_sync } from "../reports/flow-sync.ts";
import { Auth_rememberRecentUser } from "./recent-users.ts";
import { Auth_cleanse } from "./sign-in/data-cleanse.ts";
import { Auth_unsubscribePushTopic } from "./sign-in/push-topic.ts";
import { Devi_saveCompletedData } from "./sync/device-data/save-completed-data.ts";
import { Devi_saveInProgressData } from "./sync/device-data/save-in-progress-data.ts";
import { Devi_discardSavedCopies, idsOf } from "./sync/device-data/saved-copies.ts";

const uploadPatience = 20 * Util_second;

const collaborators = {
  sendWork: (): Promise<unknown> => Promise.all([Flow_sync(), Post_sync()]),
  saveInProgressData: Devi_saveInProgressData,
  saveCompletedData: Devi_saveCompletedData,
  discardSavedCopies: Devi_discardSavedCopies,
  cleanse: Auth_cleanse,
  endSession: endSignOnSession,
};

/** Signs out, here and on the sign-on server, and wipes the person's data with whatever was not sent. */
export async function Auth_logout(deps: Partial<typeof collaborators> = {}): Promise<void> {
  const { cleanse, endSession } = { ...collaborators, ...deps };
  const { accessToken, customer, user } = DS_getData();
  void Auth_unsubscribePushTopic();
  // The wipe comes first: what the person writes while anything else is waited for would be lost without a check.
  await cleanse(user && customer ? { leaving: idsOf(presentOwner()) } : {});
  if (user) await Auth_rememberRecentUser(user);
  if (accessToken) endSession(accessToken);
  DS_setData("LoggedOut", () => ({ auth: { status: "ready" } }));
}

/**
 * Signs out and keeps what was not sent: the device sends it later, or gives it back at the person's next
 * sign-in. When it cannot be kept, nothing is wiped. Never fails to its caller.
 */
export async function Auth_safeLogout(deps: Partial<typeof collaborators> = {}): Promise<void> {
  const { sendWork, saveInProgressData, saveCompletedData, discardSavedCopies, cleanse } = {
    ...collaborators,
    ...deps,
  };
  const { safeLogout, user } = DS_getData();
  if (safeLogout.status !== "ready" || !user) return;
  DS_setData("SafeLogoutInitiated", () => ({ safeLogout: { status: "in-progress" } }));
  try {
    await Promise.race([sendWork(), Util_sleep(uploadPatience)]);
    await Sync_whenIdle(); // or what it has just sent would be kept as unsent
    await whileWorkIsKept(async () => {
      await saveInProgressData();
      await saveCompletedData();
      await Auth_rememberRecentUser(user);
      void Auth_unsubscribePushTopic();
      await cleanse({ workIsSaved: true, leaving: idsOf(presentOwner()) });
    });
    DS_setData("SafeLogoutSuccess", ({ auth }) => ({
      safeLogout: { status: "ready" },
      auth: auth.status === "pending-automatic-login" ? auth : { status: "ready" },
    }));
  } catch (error) {
    await discardSavedCopies().catch(simpleError);
    DS_setData("SafeLogoutFailed", () => ({ safeLogout: { status: "failure", error } }));
  }
}

/** Asks for the address as a picture: nobody needs the answer, and the server need not allow the page to read it. */
function endSignOnSession(token: string): void {
  const image = new Image();
  image.src = `${ssoBaseUrl}/auth/logout?${new URLSearchParams({ token })}`;
}
