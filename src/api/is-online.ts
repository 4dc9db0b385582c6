import { Util_withTimeout } from "../base/util/async.ts";
import { Util_second } from "../base/util/time.ts";
import { httpClient } from "./service.ts";

/** Whether the customer's server can be reached now. */
export function isOnline({ ping = httpClient.ping } = {}): Promise<boolean> {
  return Util_withTimeout(5 * Util_second, ping).then(
    () => true,
    () => false,
  );
}
