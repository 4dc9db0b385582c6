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

// A mark in "DeviceDB" that says whose data the device holds. Local storage says it, too, but reaches the disk up to a
// minute later: after a sudden end it may name somebody whose data was wiped, or lack the person whose data is there.
// The mark therefore has all that brings the sign-in back, but for the token, which is among the kept credentials.

const mark = () => DeviceDB_lookup("signedIn");

export const markSignedIn = (user: User, customer: Customer): Promise<void> =>
  mark().set({ userId: user.id, customer, user, serverPrefs: Stor_serverPrefsRead() });

export const markSignedOut = (): Promise<void> => mark().set(null);

/** Null when the data is nobody's, or was there before there were marks. */
export async function readDataOwner(): Promise<WorkOwner | null> {
  const signedIn = await mark().get();
  return signedIn ? { accessToken: null, customer: signedIn.customer, user: { id: signedIn.userId } } : null;
}

/** Whether the device has ever had a mark. If not, its sign-in is older than the marks, and local storage is right. */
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
