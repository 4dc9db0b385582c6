import type { Customer, User } from "../base/store/session-records.ts";
import { DeviceDB_lookup } from "../storage/device-db/device-db.ts";
import {
  Stor_accessTokenWrite,
  Stor_customerWrite,
  Stor_serverPrefsRead,
  Stor_serverPrefsWrite,
  Stor_userWrite,
} from "../storage/local-storage/stored-values.ts";
import { keptCredentials } from "./kept-credentials.ts";
import type { WorkOwner } from "./work-owner.ts";

// Whose data the device holds, where it is on the disk at once. Local storage gets there up to a minute later: after
// a sudden end it may remember a sign-in whose data was wiped, or have no word of the one whose data is there. So the
// device also keeps here what local storage would lack then, and the token, which it protects, with the others.

const mark = () => DeviceDB_lookup("signedIn");

export const markSignedIn = (user: User, customer: Customer): Promise<void> =>
  mark().set({ userId: user.id, customer, user, serverPrefs: Stor_serverPrefsRead() });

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

/** Brings the sign-in of the data's owner back to local storage, if it can be had. */
export async function restoreMarkedSignIn(): Promise<void> {
  const signedIn = await mark().get();
  if (!signedIn?.user) return;
  const { userId, customer, user, serverPrefs } = signedIn;
  const token = await keptCredentials.get({ userId, customerId: customer.id }, customer.domainName);
  if (!token) return;
  if (serverPrefs) Stor_serverPrefsWrite(serverPrefs);
  Stor_accessTokenWrite(token);
  Stor_customerWrite(customer);
  Stor_userWrite(user);
}
