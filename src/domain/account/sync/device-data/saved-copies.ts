import { keptCredentials, type Owner } from "../../../../session/kept-credentials.ts";
import { readDataOwner } from "../../../../session/sign-in-mark.ts";
import type { WorkOwner } from "../../../../session/work-owner.ts";
import {
  DeviceDB_lookup,
  deviceCompletedData,
  deviceInProgressData,
  uploads,
} from "../../../../storage/device-db/device-db.ts";
import { doneReports } from "../../../../storage/main-db/main-db.ts";
import type { UnconfirmedCopies } from "../../../../storage/rows/device-settings.ts";
import type { CompletedWork, InProgressWork } from "../../../../storage/rows/kept-work.ts";
import { Uplo_isFinished } from "../../../../sync/uploads/states.ts";

// Work that is saved for a sign-out is only copied. The copies count as soon as the originals are about to be
// deleted; until then a failure, or the end of the app, leaves everything as it was.

const tables = ["deviceInProgressData", "deviceCompletedData"] as const;
type TableName = (typeof tables)[number];

const unconfirmed = () => DeviceDB_lookup("unconfirmedCopies");

/** Changes what is kept, and the settings beside it, all at once or not at all. */
export const changeKeptWork = <Result>(change: () => Promise<Result>): Promise<Result> =>
  deviceInProgressData().db.transaction("rw", [...tables, "deviceLookup"], change);

export async function copyInProgress(owner: WorkOwner, work: InProgressWork[]): Promise<void> {
  const { userId, customerId } = idsOf(owner);
  const rows = (await withDoneReports(work)).map((one) => ({ userId, customerId, ...one }));
  return changeKeptWork(async () => {
    await note(owner, "deviceInProgressData", await deviceInProgressData().bulkAdd(rows, { allKeys: true }));
  });
}

export async function copyCompleted(owner: WorkOwner, work: CompletedWork[]): Promise<void> {
  const { customer } = owner;
  const rows = (await withDoneReports(work)).map((one) => ({ userId: owner.user.id, customer, ...one }));
  return changeKeptWork(async () => {
    await note(owner, "deviceCompletedData", await deviceCompletedData().bulkAdd(rows, { allKeys: true }));
  });
}

async function withDoneReports<Work extends CompletedWork | InProgressWork>(work: Work[]): Promise<Work[]> {
  const listed = await doneReports().bulkGet(work.map(clientIdOf));
  return work.map((one, index) => (listed[index]?.isSyncing ? { ...one, doneReport: listed[index] } : one));
}

/** The id by which the to-do lists and the uploads know a piece of finished work. */
export const clientIdOf = ({ value }: { value: any }): string =>
  String(value.report?.clientId ?? value.clientId ?? value.id);

/**
 * Whether this page is copying. A tab that starts meanwhile takes the first copies for what a failed sign-out left, and
 * discards them: the rest alone must not count.
 */
let isCopying = false;

async function note(owner: WorkOwner, table: TableName, keys: number[]): Promise<void> {
  const before = await unconfirmed().get();
  if (isCopying && !before) throw copiesGone();
  isCopying = true;
  const none = { owner: idsOf(owner), deviceInProgressData: [], deviceCompletedData: [] };
  const copies: UnconfirmedCopies = before ?? none;
  await unconfirmed().set({ ...copies, [table]: [...copies[table], ...keys] });
}

const copiesGone = () => new Error("The copies of the saved work are gone");

/** The records whose originals are gone, in the order in which they were saved. */
export async function confirmedKeys(table: TableName): Promise<number[]> {
  return changeKeptWork(async () => {
    const copies = new Set((await unconfirmed().get())?.[table]);
    const rows = deviceInProgressData().db.table<unknown, number>(table);
    const keys = await rows.toCollection().primaryKeys();
    return keys.filter((key) => !copies.has(key));
  });
}

/** The originals are about to be deleted: from now on the saved copies are the work. */
export async function Devi_confirmSavedCopies(): Promise<void> {
  isCopying = false;
  await changeKeptWork(async () => {
    if (!(await unconfirmed().get())) throw copiesGone();
    await unconfirmed().set(null);
  });
}

/** The originals stay where they are: forgets copies that were never confirmed. */
export async function Devi_discardSavedCopies(): Promise<void> {
  isCopying = false;
  const owner = await changeKeptWork(async () => {
    const copies = await unconfirmed().get();
    if (!copies) return undefined;
    await deviceInProgressData().bulkDelete(copies.deviceInProgressData);
    await deviceCompletedData().bulkDelete(copies.deviceCompletedData);
    await unconfirmed().set(null);
    return copies.owner;
  });
  if (owner) await forgetUnusedToken(owner);
}

/**
 * Deletes the copies of work that was given back. Call it when the device remembers the sign-in, not earlier: an app
 * that ends before that starts with nobody signed in, and the next sign-in empties the databases.
 */
export async function Devi_forgetRestoredData(customerId: number, userId: number): Promise<void> {
  const own = deviceInProgressData().where({ customerId, userId });
  await own.filter(({ isRestored }) => !!isRestored).delete();
}

/** A person's token is kept only while they are signed in, and while something of theirs waits to be sent with it. */
export async function forgetUnusedToken(owner: Owner): Promise<void> {
  const present = await readDataOwner();
  const isHere = present && present.user.id === owner.userId && present.customer.id === owner.customerId;
  if (!isHere && !(await needsToken(owner))) await keptCredentials.delete(owner);
}

export async function needsToken(owner: Owner): Promise<boolean> {
  const work = await deviceCompletedData()
    .filter(({ userId, customer }) => userId === owner.userId && customer.id === owner.customerId)
    .first();
  if (work) return true;
  return (await uploads().toArray()).some(
    (upload) =>
      upload.user === owner.userId && upload.customer === owner.customerId && !Uplo_isFinished(upload),
  );
}

export const idsOf = ({ user, customer }: WorkOwner): Owner => ({
  userId: user.id,
  customerId: customer.id,
});
