import type { Customer, User } from "../base/store/session-records.ts";
import { DeviceDB_lookup } from "../storage/device-db/device-db.ts";
import type { WorkOwner } from "./work-owner.ts";

// Whose data the device holds, where it is on the disk at once. Local storage gets there up to a minute later: after
// a sudden end it may remember a sign-in whose data was wiped, or have no word of the one whose data is there.

const mark = () => DeviceDB_lookup("signedIn");

export const markSignedIn = (user: User, customer: Customer): Promise<void> =>
  mark().set({ userId: user.id, customer });

export const markSignedOut = (): Promise<void> => mark().set(null);

/** Null when the data is nobody's, or was there before there were marks. */
export async function readDataOwner(): Promise<WorkOwner | null> {
  const signedIn = await mark().get();
  return signedIn ? { accessToken: null, customer: signedIn.customer, user: { id: signedIn.userId } } : null;
}

/** Whether there is a mark: a device that was signed in before there were any has none, and is right. */
export const isMarked = async (): Promise<boolean> => (await mark().get()) !== undefined;

export async function isDataOf({ user, customer }: { user: User; customer: Customer }): Promise<boolean> {
  const signedIn = await mark().get();
  return signedIn?.userId === user.id && signedIn.customer.id === customer.id;
}
