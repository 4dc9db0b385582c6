import { simpleError } from "../../base/log/crash-report.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";

const list = DB_lookup("missingImages");

/**
 * The addresses of the pictures that are still to come. There may be thousands: change the list once for all of them.
 * When the device cannot store it, the work that it is about goes on.
 */
export const missingImages = {
  get: async (): Promise<string[]> => (await list.get()) ?? [],
  add: (addresses: readonly string[]): Promise<void> =>
    list.change((noted = []) => [...new Set([...noted, ...addresses])]).catch(simpleError),
  remove: async (addresses: ReadonlySet<string>): Promise<void> => {
    if (addresses.size === 0) return;
    await list.change((noted = []) => noted.filter((address) => !addresses.has(address))).catch(simpleError);
  },
};
