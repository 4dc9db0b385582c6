import { httpClient } from "./service.ts";

/** Whether the customer's server can be reached now. */
export function isOnline({ ping = httpClient.ping } = {}): Promise<boolean> {
  return ping().then(
    () => true,
    () => false,
  );
}
