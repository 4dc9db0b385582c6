import { ErrorMessages } from "../../api/error-messages.ts";
import { HttpError, Serv_isHttpError } from "../../api/http-error.ts";
import { uploadRoutes } from "../../api/operations.ts";
import { Serv_isUnanswered } from "../../api/refusals.ts";
import { unhurriedPatience } from "../../api/silence.ts";
import {
  fileMetaRoute,
  Uplo_sendRequest,
  Uplo_uploadedBytes,
  type UploadApiClient,
} from "../../api/upload-client.ts";
import { type Logger, QuietClientLogger } from "../../base/log/logger.ts";
import type { FileUploadData, UploadRecord } from "../../storage/rows/upload.ts";
import { type ReadChunk, Uplo_chunkCount } from "./content.ts";
import type { UploadQueue } from "./queue.ts";
import { countFailure } from "./retries.ts";

/** The server has no description of the file. */
class UnknownFileError extends HttpError {
  override name = "UnknownFileError";

  constructor(message: string) {
    super(message, 404);
  }
}

type Client = Pick<UploadApiClient, "request">;
type Queue = Pick<
  UploadQueue,
  | "startingUploadFileMeta"
  | "sendingFileMetaFailed"
  | "startingFileUpload"
  | "updateProgress"
  | "uploadComplete"
  | "uploadFailed"
  | "uploadUnanswered"
  | "fileMetaLost"
>;
type Upload = Pick<UploadRecord, "fileUploadData" | "failCount" | "unanswered">;

/** Announces the file to the customer's server, then sends it. */
export async function Uplo_sendFileMeta(
  client: Client,
  readChunk: ReadChunk,
  upload: Upload,
  queue: Queue,
  logger: Logger,
  { sendPart = Uplo_sendRequest } = {},
): Promise<void> {
  const { fileId, extension, createdAt, fileName, fileSizeInBytes } = upload.fileUploadData;
  await queue.startingUploadFileMeta(fileId, logger);
  try {
    logger.log("Sending file metadata.", { fileId });
    const body = { fileId, extension, createdAt, fileName, fileSizeInBytes };
    await client.request({ method: fileMetaRoute.method, route: fileMetaRoute.pattern, body });
  } catch (error) {
    logger.error(error, { fileId });
    if (Serv_isUnanswered(error)) return queue.uploadUnanswered(fileId, upload, logger);
    return queue.sendingFileMetaFailed(fileId, countFailure(error, upload.failCount), logger);
  }
  await Uplo_uploadFile(client, readChunk, { ...upload, failCount: 0 }, queue, logger, { sendPart });
}

/** Every attempt opens a new transfer and sends each part again. */
export async function Uplo_uploadFile(
  client: Client,
  readChunk: ReadChunk,
  upload: Upload,
  queue: Queue,
  logger: Logger,
  { sendPart = Uplo_sendRequest } = {},
): Promise<void> {
  const { fileId } = upload.fileUploadData;
  await queue.startingFileUpload(fileId, logger);
  try {
    logger.log("Sending file to S3.", { fileId });
    const silent = new QuietClientLogger();
    // A failed report of the progress does no harm: the next one makes up for it. Nor is it logged: reports come twenty
    // times a second, and the lines of the log travel over the same network.
    const onProgress = oneAtATime((bytes) => queue.updateProgress(fileId, bytes, silent).catch(() => {}));
    await sendInParts(client, readChunk, upload.fileUploadData, onProgress, sendPart).catch((error) => {
      if (!isThereAlready(error)) throw error;
    });
    logger.log("File successfully sent to S3.", { fileId });
    await queue.uploadComplete(fileId, logger);
  } catch (error) {
    logger.error(error, { fileId });
    if (Serv_isUnanswered(error)) return queue.uploadUnanswered(fileId, upload, logger);
    const fail = error instanceof UnknownFileError ? queue.fileMetaLost : queue.uploadFailed;
    await fail.call(queue, fileId, countFailure(error, upload.failCount), logger);
  }
}

/** Whether an earlier attempt got through: only its answer was lost. */
const isThereAlready = (error: unknown) =>
  Serv_isHttpError(error) && error.message === ErrorMessages.files.alreadyComplete;

/** While one value is written, only the newest of the others is kept: a slow disk would fall ever further behind. */
function oneAtATime(write: (value: number) => Promise<void>): (value: number) => void {
  let isWriting = false;
  let newest: number | undefined;
  return async (value) => {
    newest = value;
    if (isWriting) return;
    isWriting = true;
    while (newest !== undefined) {
      const next = newest;
      newest = undefined;
      await write(next);
    }
    isWriting = false;
  };
}

async function sendInParts(
  client: Client,
  readChunk: ReadChunk,
  { fileId, mimeType, fileSizeInBytes: size }: FileUploadData,
  onProgress: (bytes: number) => void,
  sendPart: typeof Uplo_sendRequest,
): Promise<void> {
  const ask = async (operation: keyof typeof uploadRoutes, body: object, required?: string) => {
    const { method, pattern } = uploadRoutes[operation];
    const { body: answer } = await client.request({ method, route: pattern, body });
    if (required && !answer[required]) throw new HttpError(`The answer to ${operation} lacks its content`);
    return answer;
  };

  const { uploadId } = await ask("startMultipartUpload", { fileId, mimeType }, "uploadId").catch((error) => {
    throw Serv_isHttpError(error) && error.status === 404 ? new UnknownFileError(error.message) : error;
  });
  const count = Uplo_chunkCount(size);
  const eTags: string[] = [];
  let next = count > 0 ? readChunk(0) : undefined;
  for (let index = 0; index < count; index++) {
    const body = await next;
    const { uploadUrl } = await ask(
      "generateUploadPartUrl",
      { part: index + 1, fileId, uploadId },
      "uploadUrl",
    );
    const part = { method: "PUT", url: uploadUrl, body, headers: {}, patience: unhurriedPatience };
    const sending = sendPart(part, (sent) => onProgress(Uplo_uploadedBytes(index, size, sent)));
    // The next part is read while this one is on its way.
    next = index + 1 < count ? readChunk(index + 1) : undefined;
    next?.catch(() => {}); // a failure is thrown when the next round awaits it
    const { headers } = await sending;
    if (!headers.etag) throw new Error(`The storage gave no tag for part ${index + 1}`);
    onProgress(Uplo_uploadedBytes(index + 1, size));
    eTags.push(headers.etag);
  }
  await ask("completeMultipartUpload", { eTags, uploadId, fileId });
}
