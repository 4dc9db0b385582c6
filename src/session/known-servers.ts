import type { Customer } from "../base/store/session-records.ts";
import { DeviceDB_lookup } from "../storage/device-db/device-db.ts";

// Work that people of a customer left on this device belongs to that customer's server. Whoever writes a link with
// the same customer's id must get neither the work nor the tokens that are kept for it.

const servers = () => DeviceDB_lookup("customerServers");

export async function rememberServer({ id, domainName }: Customer): Promise<void> {
  await servers().set({ ...(await servers().get()), [id]: domainName });
}

/** The server of the customer's last sign-in on this device, if there was one. */
export async function knownServer(customerId: number): Promise<string | undefined> {
  return (await servers().get())?.[customerId];
}
