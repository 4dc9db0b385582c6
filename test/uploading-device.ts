/*
 * Prepares a device with a signed-in person and uploads in the middle of their way. `openDevice`
 * comes first, since `store`, `statusOf` and `storedChunks` all work on the device database that
 * it initialises.
 */
import { QuietClientLogger } from "../src/base/log/logger.ts";
import { deviceDBInitialise, fileChunks, uploads } from "../src/storage/device-db/device-db.ts";
import { DB_open } from "../src/storage/main-db/main-db.ts";
import type { UploadRecord } from "../src/storage/rows/upload.ts";
import { Uplo_makeFileUploadData } from "../src/sync/uploads/file-description.ts";
import { ann, setSignIn } from "./signed-in-device.ts";

/** Databases and a signed-in person for the tests of a file. */
export function openDevice(): void {
  DB_open();
  deviceDBInitialise();
  signIn();
}

const customer = { id: 1, name: "local", domainName: "127.0.0.1", slug: "test" };

export const signIn = () => setSignIn({ status: "complete" }, { accessToken: "token", customer, user: ann });
/**
 * Without a second argument both the store and local storage get no token, customer or person.
 */
export const signOut = () => setSignIn({ status: "logged-out" });

export const logger = new QuietClientLogger();

/**
 * The default size of 3 matches the three bytes that `store` writes.
 */
export const describeFile = (fileId: string, sizeInBytes = 3) =>
  Uplo_makeFileUploadData(fileId, `${fileId}.pdf`, sizeInBytes, "application/pdf");

/** An upload as an earlier run left it, with a piece of its content. */
export async function store(fileId: string, own: Partial<UploadRecord>): Promise<void> {
  // `own` is spread last, so a test names only the fields that matter to it.
  const upload: UploadRecord = {
    status: "UploadPendingSendFileMeta",
    fileUploadData: describeFile(fileId),
    groupId: "report",
    customer: 1,
    canBeDeletedWhenDone: false,
    ...own,
  };
  await uploads().put(upload, fileId);
  // The key joins file and piece number: "plan" gives "plan-0".
  await fileChunks().put({ data: new Uint8Array([1, 2, 3]).buffer }, `${fileId}-0`);
}

/**
 * Undefined when no upload has this id.
 */
export const statusOf = async (fileId: string) => (await uploads().get(fileId))?.status;
export const storedChunks = () => fileChunks().toCollection().primaryKeys();
