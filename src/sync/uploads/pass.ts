import { Serv_serverUrl } from "../../api/server-url.ts";
import { UploadApiClient } from "../../api/upload-client.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import type { Logger } from "../../base/log/logger.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Util_sleep, Util_taskQueue } from "../../base/util/async.ts";
import { E2E_UploadsProcessed } from "../../base/window-events.ts";
import type { UploadRecord } from "../../storage/rows/upload.ts";
import { findServer, isSearching } from "./connection.ts";
import { Uplo_readChunk } from "./content.ts";
import { Uplo_fileId } from "./lists.ts";
import { tokenFor } from "./owner.ts";
import { takeUpAbandoned, uploadQueue } from "./queue.ts";
import { Uplo_isFinished } from "./states.ts";
import { unlessHeld } from "./tabs.ts";
import { Uplo_sendFileMeta, Uplo_uploadFile } from "./transfer.ts";

/** The ids of the files that this page is sending. */
const begun = new Set<string>();

/** Takes each upload that is due one step further. The start calls it every ten seconds; it never fails. */
export async function Uplo_processUploads(): Promise<void> {
  if (!canSend()) return;
  const logger = createLogger("Uplo.initialise");
  const isDone = await processDue(logger, () => takeUpAbandoned(logger));
  if (isDone) E2E_UploadsProcessed();
}

/** Fills places that have become free, and begins at once with a file that the device has just taken. */
export async function Uplo_sendNext(changed?: UploadRecord): Promise<void> {
  const isNew = changed?.status === "UploadPendingSendFileMeta" && !changed.nextRetry;
  if (changed?.unanswered) return goOnAfterSilence(changed);
  if (canSend() && (!changed || isNew || Uplo_isFinished(changed))) {
    await processDue(createLogger("Uplo.sendNext"));
  }
}

/** After an attempt without an answer, other files go on as soon as the server is there, this one after its wait. */
async function goOnAfterSilence({ nextRetry }: UploadRecord): Promise<void> {
  await findServer();
  void Uplo_sendNext(); // which ends only with the files that it begins
  await Util_sleep(nextRetry!.getTime() + 1 - Date.now());
  await Uplo_sendNext();
}

function canSend(): boolean {
  const { accessToken, customer, auth } = DS_getData();
  return !!accessToken && !!customer && auth.status === "complete";
}

async function processDue(logger: Logger, prepare = async () => {}): Promise<boolean> {
  let due: UploadRecord[];
  try {
    due = await inTurn(async () => {
      await prepare();
      const chosen = isSearching() ? [] : await uploadQueue.getUploadsToProcess(new Set(begun));
      for (const upload of chosen) begun.add(Uplo_fileId(upload));
      return chosen;
    });
  } catch (error) {
    simpleError(error);
    logger.error("getUploadsToProcess returned an error");
    return false;
  }
  logger.log(`Processing ${due.length} uploads`);
  await Promise.all(due.map((upload) => process(upload, logger)));
  return true;
}

/** Uploads are chosen by one pass at a time: two at once would choose the same ones. */
const inTurn = Util_taskQueue();

async function process(upload: UploadRecord, logger: Logger): Promise<void> {
  try {
    const { customer } = DS_getData();
    const token = customer && (await tokenFor(upload));
    if (!token) return;
    const client = new UploadApiClient(Serv_serverUrl(customer)!, token, customer.slug ?? "");
    await takeStep(client, upload, logger);
  } catch (error) {
    simpleError(error);
  } finally {
    begun.delete(Uplo_fileId(upload));
  }
}

async function takeStep(client: UploadApiClient, upload: UploadRecord, logger: Logger): Promise<void> {
  const { fileId } = upload.fileUploadData;
  const readChunk = (index: number) => Uplo_readChunk(fileId, index);
  const step = upload.status === "UploadPendingSendFileMeta" ? Uplo_sendFileMeta : Uplo_uploadFile;
  await unlessHeld(fileId, () => step(client, readChunk, upload, uploadQueue, logger));
}
