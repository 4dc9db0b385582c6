import Dexie, { type Table, type Transaction } from "dexie";
import { Util_day } from "../../base/util/time.ts";
import { DB_handle } from "../main-db/main-db.ts";
import type { UploadRecord } from "../rows/upload.ts";

/** A new database takes the setting over that local storage held. */
export async function takeOverInactivitySettings(transaction: Transaction): Promise<void> {
  const key = "inactivitySettings";
  const text = localStorage.getItem(key);
  localStorage.removeItem(key);
  if (!text) return;
  let settings: unknown;
  try {
    settings = JSON.parse(text);
  } catch {
    return;
  }
  await transaction.table("deviceLookup").put(settings, key);
}

export async function copyUploads(transaction: Transaction): Promise<void> {
  await copyFromMain(transaction, "uploads");
  await copyFromMain(transaction, "fileChunks");
}

export const copyCachedImages = (transaction: Transaction) => copyFromMain(transaction, "cachedImages");

/**
 * The upgrade would end by itself while it waits for another database, and lose the rows: `waitFor` keeps it
 * open. One row at a time, because all pieces of files together can be a gigabyte.
 */
async function copyFromMain(transaction: Transaction, store: string): Promise<void> {
  const read = <Answer>(query: (source: Table) => PromiseLike<Answer>) =>
    Dexie.waitFor(Dexie.ignoreTransaction(() => query(DB_handle().table(store))));
  for (const key of await read((source) => source.toCollection().primaryKeys())) {
    const row = await read((source) => source.get(key));
    await transaction.table(store).put(row, key);
  }
}

export async function deleteStaleUploads(transaction: Transaction): Promise<void> {
  const weekAgo = new Date(Date.now() - 7 * Util_day);
  const uploads: Table<UploadRecord, string> = transaction.table("uploads");
  const stale = uploads.filter(({ fileUploadData }) => fileUploadData.createdAt < weekAgo);
  for (const fileId of await stale.primaryKeys()) {
    await transaction.table("fileChunks").where(":id").startsWith(`${fileId}-`).delete();
    await uploads.delete(fileId);
  }
}

export async function uploadSavedWorkAgain(transaction: Transaction): Promise<void> {
  await transaction
    .table("deviceInProgressData")
    .filter(({ type }) => type === "flowReport" || type === "flowAnswer")
    .modify((row) => {
      row.value.uploadState = "pendingUpload";
    });
}
