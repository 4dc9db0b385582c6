import { Logg_trackEvent } from "../base/log/analytics.ts";
import { DS_getData } from "../base/store/get-data.ts";
import { forgetToken } from "../session/kept-token.ts";
import { Auth_getStatus, Auth_sessionExpired } from "../session/state.ts";
import { Stor_accessTokenRead, Stor_accessTokenRemove } from "../storage/local-storage/stored-values.ts";

/**
 * Ends the present session when the server has refused its token. A token that was kept for somebody else's work, or
 * belongs to an earlier session, ends nothing.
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
