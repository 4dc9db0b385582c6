import { err, simpleError } from "../../base/log/crash-report.ts";
import { Logg_initGuides } from "../../base/log/guides.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import type { Customer, User } from "../../base/store/session-records.ts";
import { rememberServer } from "../../session/known-servers.ts";
import { isDataOf, isMarked, markSignedIn, restoreMarkedSignIn } from "../../session/sign-in-mark.ts";
import { Auth_getState, Auth_sessionExpired } from "../../session/state.ts";
import { IDB_currentLegacyStore } from "../../storage/legacy-db/legacy-store.ts";
import { Stor_migrate } from "../../storage/local-storage/migrate.ts";
import {
  Stor_accessTokenRead,
  Stor_accessTokenRemove,
  Stor_customerRead,
  Stor_customerRemove,
  Stor_userRead,
  Stor_userRemove,
} from "../../storage/local-storage/stored-values.ts";
import { introducePerson } from "./sign-in/introduce-person.ts";
import { admitRedirect, followRedirect, readRedirect } from "./sign-in/redirect.ts";
import { releaseUploadsOf } from "./sign-in/release-uploads.ts";
import { readStoredSignIn } from "./stored-sign-in.ts";
import { idsOf } from "./sync/device-data/saved-copies.ts";

/** Takes up the sign-in that the device remembers, and the redirect that the page was opened with. */
export async function Auth_restoreStoredLogin(address: string = location.href): Promise<void> {
  await compareWithMark();
  const accessToken = Stor_accessTokenRead();
  const customer = Stor_customerRead();
  const user = Stor_userRead();
  Logg_initGuides();

  if (accessToken && customer && user) {
    const { status, email } = Auth_getState();
    if (status === "pending-automatic-login" && user.email !== email) return;
    DS_setData("LoggedInAlready", () => ({ auth: { status: "complete" }, accessToken, customer, user }));
    introducePerson(user, customer);
    await handOverRedirect(address);
    return;
  }
  if (await handOverRedirect(address)) return;
  if (customer && user) return Auth_sessionExpired();
  if (accessToken || customer || user) dropStoredLogin(accessToken, customer, user);
}

/**
 * A device that was signed in before there were marks gets its own. A sign-out that the app's end cut off is completed:
 * its times of last syncs would keep data away, too. A sign-in that it cut off goes on.
 */
async function compareWithMark(): Promise<void> {
  const signIn = readStoredSignIn();
  if (signIn) {
    if (!(await isMarked())) {
      await rememberServer(signIn.customer);
      await markSignedIn(signIn.user, signIn.customer);
    }
    if (await isDataOf(signIn)) return;
    void releaseUploadsOf(idsOf(signIn), { workIsSaved: true }).catch(simpleError);
    IDB_currentLegacyStore?.logout();
    localStorage.clear();
    Stor_migrate();
  }
  await restoreMarkedSignIn();
}

/** Starts to follow an expected redirect; what comes of it is not waited for, and doesn't stop the start. */
async function handOverRedirect(address: string): Promise<boolean> {
  const redirect = readRedirect(address);
  if (!redirect.relayState || !(await admitRedirect(redirect))) return false;
  followRedirect(redirect).catch(simpleError);
  return true;
}

function dropStoredLogin(accessToken: string | null, customer: Customer | null, user: User | null): void {
  err(new Error("invalid login state"), { extra: { customer, user, hasAccessToken: !!accessToken } });
  DS_setData("LoginInvalid", () => ({ accessToken: null, customer: null, user: null }));
  Stor_accessTokenRemove();
  Stor_customerRemove();
  Stor_userRemove();
}
