import type { WorkOwner } from "../../session/work-owner.ts";
import {
  Stor_accessTokenRead,
  Stor_customerRead,
  Stor_userRead,
} from "../../storage/local-storage/stored-values.ts";

/** Whose data the device holds, when it holds somebody's. The token is gone when the session has ended. */
export function readStoredSignIn(): WorkOwner | null {
  const [accessToken, customer, user] = [Stor_accessTokenRead(), Stor_customerRead(), Stor_userRead()];
  return customer && user ? { accessToken, customer, user } : null;
}
