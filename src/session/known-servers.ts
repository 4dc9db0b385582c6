import type { Customer } from "../base/store/session-records.ts";
import { DeviceDB_lookup } from "../storage/device-db/device-db.ts";

// Whoever writes a link with a customer's id and a server of their own must not get that customer's people, nor what
// they do.

const servers = () => DeviceDB_lookup("customerServers");

export async function rememberServer({ id, domainName }: Customer): Promise<void> {
  await servers().set({ ...(await servers().get()), [id]: domainName });
}

/** The server of the customer's last sign-in on this device, if there was one. */
export async function knownServer(customerId: number): Promise<string | undefined> {
  return (await servers().get())?.[customerId];
}
