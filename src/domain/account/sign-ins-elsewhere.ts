import { dataSubscribe } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Auth_getStatus } from "../../session/state.ts";
import { readStoredSignIn } from "./stored-sign-in.ts";

/**
 * Follows a sign-in in another tab. A tab that still showed the account list, or an ended session, would let somebody
 * else sign in from there, and then go on as the first person.
 */
export function followSignInsElsewhere(reload = () => location.reload()): void {
  const follow = () => {
    if (!["ready", "logged-out"].includes(Auth_getStatus())) return;
    const token = readStoredSignIn()?.accessToken;
    if (token && token !== DS_getData().accessToken) reload();
  };
  addEventListener("storage", follow);
  dataSubscribe(follow); // this tab may learn only now that its session has ended
  follow(); // it may have happened while this tab was starting
}
