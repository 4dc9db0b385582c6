/*
 * Puts a test in the place of the start-up and of the sign-in. One function opens the three
 * databases; the other writes a person to the store in memory and to local storage, which can be
 * made to differ.
 */
import { DS_initialData } from "../src/base/store/app-data.ts";
import { DS_setData } from "../src/base/store/data-store.ts";
import type { AuthState, Customer, User } from "../src/base/store/session-records.ts";
import { deviceDBInitialise } from "../src/storage/device-db/device-db.ts";
import { IDB_createLegacyStore } from "../src/storage/legacy-db/legacy-store.ts";
import { IDB_open } from "../src/storage/legacy-db/open.ts";
import { createLegacyEntityStore } from "../src/storage/legacy-state/state-store.ts";
import {
  Stor_accessTokenWrite,
  Stor_customerWrite,
  Stor_userWrite,
} from "../src/storage/local-storage/stored-values.ts";
import { DB_open } from "../src/storage/main-db/main-db.ts";

export const ann: User = { id: 1, name: "Ann Lee", email: "ann@acme.example", profileCircleColor: "blue" };
export const ben: User = { id: 2, name: "Ben Okafor", email: "ben@acme.example" };
export const acme: Customer = { id: 7, name: "Acme", domainName: "acme.example", slug: "acme" };

/** The databases, as the start-up leaves them. */
export async function openDatabases(): Promise<void> {
  DB_open();
  deviceDBInitialise();
  // The old database has to be open before its store is built on it. The middleware gives back
  // `next` itself, so actions pass unchanged.
  await IDB_createLegacyStore(
    await IDB_open(),
    createLegacyEntityStore(() => (next) => next),
  );
}

/** Who is in the store, and who is remembered in local storage. */
export function setSignIn(
  auth: AuthState,
  present: { accessToken?: string; customer?: Customer; user?: User } = {},
  remembered = present,
): void {
  // Starting from the initial data drops what an earlier sign-in left; `auth` comes last, so
  // nothing in `present` can replace it.
  DS_setData("LoggedInAlready", () => ({ ...DS_initialData(), ...present, auth }));
  // All three are written each time, as undefined where `remembered` lacks them.
  Stor_accessTokenWrite(remembered.accessToken);
  Stor_customerWrite(remembered.customer);
  Stor_userWrite(remembered.user);
}
