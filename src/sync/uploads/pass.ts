import { Serv_serverUrl } from "../../api/server-url.ts";
import { UploadApiClient } from "../../api/upload-client.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import type { Logger } from "../../base/log/logger.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { E2E_UploadsProcessed } from "../../base/window-events.ts";
import type { UploadRecord } from "../../storage/rows/upload.ts";
import { Uplo_readChunk } from "./content.ts";
import { tokenFor } from "./owner.ts";
import { takeUpAbandoned, uploadQueue } from "./queue.ts";
import { unlessHeld } from "./tabs.ts";
import { Uplo_sendFileMeta, Uplo_uploadFile } from "./transfer.ts";

/** Takes each upload that is due one step further. The start calls it every ten seconds; it never fails. */
export async function Uplo_processUploads(): Promise<void> {
  const { accessToken, customer, auth } = DS_getData();
  if (!accessToken || !customer || auth.status !== "complete") return;
  const logger = createLogger("Uplo.initialise");
  const serverUrl = Serv_serverUrl(customer)!;
  const process = async (upload: UploadRecord) => {
    const token = await tokenFor(upload);
    if (token) await takeStep(new UploadApiClient(serverUrl, token, customer.slug ?? ""), upload, logger);
  };

  let due: UploadRecord[];
  try {
    await takeUpAbandoned(logger);
    due = await uploadQueue.getUploadsToProcess();
  } catch (error) {
    simpleError(error);
    logger.error("getUploadsToProcess returned an error");
    return;
  }
  logger.log(`Processing ${due.length} uploads`);
  await Promise.all(due.map((upload) => process(upload).catch(simpleError)));
  E2E_UploadsProcessed();
}

async function takeStep(client: UploadApiClient, upload: UploadRecord, logger: Logger): Promise<void> {
  const { fileId } = upload.fileUploadData;
  const readChunk = (index: number) => Uplo_readChunk(fileId, index);
  const step = upload.status === "UploadPendingSendFileMeta" ? Uplo_sendFileMeta : Uplo_uploadFile;
  await unlessHeld(fileId, () => step(client, readChunk, upload, uploadQueue, logger));
}
