import { Logg_trackEvent } from "../base/log/analytics.ts";
import { DS_getData } from "../base/store/get-data.ts";
import { forgetToken } from "../session/kept-token.ts";
import { Auth_getStatus, Auth_sessionExpired } from "../session/state.ts";
import { Stor_accessTokenRead, Stor_accessTokenRemove } from "../storage/local-storage/stored-values.ts";

/**
 * Ends the session whose token the server refused. Tokens kept for someone else's work and answers to an
 * earlier session end nothing.
 */
export function Serv_endRefusedSession(
  token: string,
  { storedToken = Stor_accessTokenRead, removeToken = Stor_accessTokenRemove } = {},
): void {
  if (token !== DS_getData().accessToken) return;
  Logg_trackEvent("InvalidToken");
  if (["complete", "syncing"].includes(Auth_getStatus())) Auth_sessionExpired();
  // Another tab may have signed in anew, or changed the password.
  if (storedToken() === token) removeToken();
  void forgetToken(token);
}
