import { httpClient } from "./service.ts";
import { pingPatience, watchedPatience } from "./silence.ts";

/** Whether the customer's server can be reached now. */
export function isOnline({ ping = httpClient.ping } = {}): Promise<boolean> {
  return ping().then(
    () => true,
    () => false,
  );
}

/**
 * The same for a sync, which has time: its ping may stand behind photos that fill a weak line, as other requests do, or
 * behind what the sync itself has asked a slow server.
 */
export function isOnlineForSync({ ping = httpClient.ping } = {}): Promise<boolean> {
  const { behindOthers } = watchedPatience;
  return isOnline({ ping: () => ping({ ...pingPatience, behindOthers, waitsInQueue: true }) });
}
