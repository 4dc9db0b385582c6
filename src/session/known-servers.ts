import type { Customer } from "../base/store/session-records.ts";
import { DeviceDB_lookup } from "../storage/device-db/device-db.ts";

// The server of each customer that people have signed in to on this device. A forged link may name a customer together
// with another server: by this list the app notices, and asks or ignores it.

const servers = () => DeviceDB_lookup("customerServers");

export async function rememberServer({ id, domainName }: Customer): Promise<void> {
  await servers().set({ ...(await servers().get()), [id]: domainName });
}

/** The server of the customer's last sign-in on this device, if there was one. */
export async function knownServer(customerId: number): Promise<string | undefined> {
  return (await servers().get())?.[customerId];
}
