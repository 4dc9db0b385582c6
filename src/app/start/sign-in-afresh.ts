import { DS_setData } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Auth_safeLogout } from "../../domain/account/logout.ts";
import { Auth_startLogin } from "../../domain/account/single-sign-on.ts";
import { readStoredSignIn } from "../../domain/account/stored-sign-in.ts";

/** Signs out whoever was here before, and begins the automatic login that is pending. */
export async function signInAfresh({
  safeLogout = Auth_safeLogout,
  startLogin = Auth_startLogin,
} = {}): Promise<void> {
  const stored = readStoredSignIn();
  // Whoever comes back to their own ended session goes on with what is on the device.
  if (stored && stored.user.email === DS_getData().auth.email) return void startLogin();
  // The safe logout saves the work of the person in the store. A start with a pending login has not put them there.
  if (stored && !DS_getData().user) DS_setData("LoggedInAlready", () => stored);
  await safeLogout();
  // The next login wipes the device: work that could not be saved must not get that far.
  if (DS_getData().safeLogout.status === "ready") void startLogin();
}
