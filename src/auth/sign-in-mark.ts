import { DeviceDB_lookup } from "../storage/device-db/device-db.ts";
import type { Customer, User } from "./records.ts";

// Whose data the device holds, where it is on the disk at once. Local storage gets there some seconds later: after a
// sudden end it may remember a sign-in whose data was wiped.

const mark = () => DeviceDB_lookup("signedIn");

export const markSignedIn = (user: User, customer: Customer): Promise<void> =>
  mark().set({ userId: user.id, customerId: customer.id });

export const markSignedOut = (): Promise<void> => mark().set(null);

/** A device from before there were marks has none, and is right. */
export async function isWiped({ user, customer }: { user: User; customer: Customer }): Promise<boolean> {
  const signedIn = await mark().get();
  if (signedIn === undefined) return false;
  return signedIn?.userId !== user.id || signedIn.customerId !== customer.id;
}
