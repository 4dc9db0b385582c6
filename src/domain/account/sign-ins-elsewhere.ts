import { Auth_getStatus } from "../../session/state.ts";
import { readStoredSignIn } from "./stored-sign-in.ts";

/**
 * Follows a sign-in in another tab. A tab that still showed the account list, or an ended session, would let somebody
 * else sign in from there, and then go on as the first person.
 */
export function followSignInsElsewhere(reload = () => location.reload()): void {
  const follow = () => {
    const isWaiting = ["ready", "logged-out"].includes(Auth_getStatus());
    if (isWaiting && readStoredSignIn()?.accessToken) reload();
  };
  addEventListener("storage", follow);
  follow(); // it may have happened while this tab was starting
}
