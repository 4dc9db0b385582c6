import { simpleError } from "../../base/log/crash-report.ts";
import type { Logger } from "../../base/log/logger.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Util_filterAsync, Util_retry } from "../../base/util/async.ts";
import { User_get, User_isLoggedIn } from "../../session/user.ts";
import { uploads } from "../../storage/device-db/device-db.ts";
import { photos } from "../../storage/main-db/main-db.ts";
import {
  type FileUploadData,
  UPLOAD_STATUSES,
  type UploadRecord,
  type UploadStatus,
} from "../../storage/rows/upload.ts";
import { Uplo_refusal } from "./file-description.ts";
import { Uplo_fileId } from "./lists.ts";
import { isOwn, tokenFor } from "./owner.ts";
import { chooseNext } from "./queue/choose-next.ts";
import { photoAsUpload } from "./queue/photo-as-upload.ts";
import { type OnGroup, type OnUpload, UploadSubscriptionManager } from "./queue/subscriptions.ts";
import { waitAfter, waitUnanswered } from "./retries.ts";
import { Uplo_isActive, Uplo_isDue, Uplo_isUnsynced } from "./states.ts";
import { holdFile } from "./tabs.ts";

export {
  Uplo_cancelGroups,
  Uplo_cleanUp,
  Uplo_deleteUploads,
  Uplo_releaseGroups,
  Uplo_releaseUploads,
} from "./queue/release.ts";
export { takeUpAbandoned, Uplo_resetTransientUploads } from "./reset.ts";

/** Owns the uploads of this device. It keeps none in memory: each operation reads and writes the table. */
export class UploadQueue {
  readonly uploadSubscriptionManager = new UploadSubscriptionManager();

  constructor(
    readonly concurrentLimit: number,
    readonly shouldRetry = true,
  ) {}

  subscribe(fileId: string, handler: OnUpload): void {
    this.uploadSubscriptionManager.subscribe(fileId, handler);
  }
  unsubscribe(fileId: string, handler: OnUpload): void {
    this.uploadSubscriptionManager.unsubscribe(fileId, handler);
  }
  subscribeToGroup(groupId: string, handler: OnGroup): void {
    this.uploadSubscriptionManager.subscribeToGroup(groupId, handler);
  }
  unsubscribeToGroup(groupId: string, handler: OnGroup): void {
    this.uploadSubscriptionManager.unsubscribeToGroup(groupId, handler);
  }
  subscribeToAll(handler: OnUpload): void {
    this.uploadSubscriptionManager.subscribeToAll(handler);
  }
  unsubscribeToAll(handler: OnUpload): void {
    this.uploadSubscriptionManager.unsubscribeToAll(handler);
  }

  async getUpload(fileId: string): Promise<UploadRecord> {
    return existing(await uploads().get(fileId));
  }

  /** What the signed-in person sees: their own, or all of one group. */
  async getUploads(groupId?: string): Promise<UploadRecord[]> {
    const all = await this.#ofCustomer(groupId);
    return groupId === undefined ? all.filter(isOwn) : all;
  }

  async #ofCustomer(groupId?: string): Promise<UploadRecord[]> {
    if (!User_isLoggedIn()) return [];
    const own = DS_getData().customer?.id;
    const stored = await (groupId === undefined ? uploads() : uploads().where({ groupId })).toArray();
    return stored.filter(({ customer }) => customer === undefined || customer === own);
  }

  /** The uploads of a report, and its photos in the same form. */
  async getReportUploads(reportClientId: string): Promise<UploadRecord[]> {
    const own = await this.getUploads(reportClientId);
    return [...own, ...(await photos().where({ reportClientId }).toArray()).map(photoAsUpload)];
  }

  /** The uploads to start now. Those in `begun` are under way, though the table may not say so yet. */
  async getUploadsToProcess(begun: ReadonlySet<string> = new Set()): Promise<UploadRecord[]> {
    const all = await this.#ofCustomer();
    const due = all.filter(Uplo_isDue);
    const isBegun = (upload: UploadRecord) => begun.has(Uplo_fileId(upload));
    const underWay = [...all.filter(Uplo_isActive), ...due.filter(isBegun)];
    // Files of people who have signed out go with the tokens that were kept: an unreadable one holds up no other file.
    const withToken = Util_filterAsync((upload: UploadRecord) => tokenFor(upload).then(Boolean, () => false));
    const waiting = await withToken(due.filter((upload) => !isBegun(upload)));
    return chooseNext(waiting, underWay, this.concurrentLimit);
  }

  async hasUnsyncedData(): Promise<boolean> {
    return (await this.getUploads()).some(Uplo_isUnsynced);
  }

  async setUploadState(upload: UploadRecord): Promise<void> {
    await Util_retry(5, () => uploads().put(upload, upload.fileUploadData.fileId));
  }

  /** Gives the record as it is stored. It may say that the file is refused. */
  async addUpload(
    fileUploadData: FileUploadData,
    acceptedExtensions: readonly string[],
    sizeLimitInBytes: number | undefined,
    customer: number | undefined,
    groupId: string | undefined,
    deviceFile?: string,
  ): Promise<UploadRecord> {
    const reason = Uplo_refusal(fileUploadData, acceptedExtensions, sizeLimitInBytes);
    const owner = { groupId, customer, user: User_get()?.id, canBeDeletedWhenDone: false };
    const upload: UploadRecord = reason
      ? { status: "UploadInvalid", fileUploadData, ...owner, reason }
      : { status: "UploadWritingFileToDisk", fileUploadData, ...owner, deviceFile };
    if (!reason) await holdFile(fileUploadData.fileId); // until its content is written
    await this.setUploadState(upload);
    await this.#tell(upload);
    return upload;
  }

  // The life of an upload. Each change is made from the named states only.

  failedToWriteToDisk = this.#transition(["UploadWritingFileToDisk"], to("UploadWriteToDiskFailed"));

  writingToDiskAgain = this.#transition(["UploadWriteToDiskFailed"], to("UploadWritingFileToDisk"));

  writeToDiskComplete = this.#transition(["UploadWritingFileToDisk"], ({ deviceFile: _, ...upload }) => ({
    ...inState("UploadPendingSendFileMeta", upload),
    failCount: 0,
  }));

  startingUploadFileMeta = this.#transition(["UploadPendingSendFileMeta"], to("UploadSendingFileMeta"));

  startingFileUpload = this.#transition(
    ["UploadPendingRetryUploadFile", "UploadSendingFileMeta"],
    (upload) => ({ ...inState("UploadUploadingFile", upload), bytesUploaded: 0 }),
  );

  uploadComplete = this.#transition(["UploadUploadingFile"], to("Uploaded"));

  /** The person removed the file. What is at the server already stays uploaded. */
  cancelUpload = this.#transition(UPLOAD_STATUSES, (upload) =>
    upload.status === "Uploaded" ? upload : inState("UploadCancelled", upload),
  );

  updateProgress(fileId: string, bytesUploaded: number, logger: Logger): Promise<void> {
    const report = this.#transition(["UploadUploadingFile"], (upload) => ({ ...upload, bytesUploaded }));
    return report(fileId, logger);
  }

  /** The new count of failures in a row decides when the next attempt comes, and whether one does. */
  sendingFileMetaFailed(fileId: string, failCount: number | undefined, logger: Logger): Promise<void> {
    const fail = (upload: UploadRecord) => this.getNextFailureState(upload, failCount);
    return this.#transition(["UploadSendingFileMeta"], fail)(fileId, logger);
  }

  uploadFailed(fileId: string, failCount: number | undefined, logger: Logger): Promise<void> {
    const fail = (upload: UploadRecord) => this.getNextFailureState(upload, failCount);
    return this.#transition(["UploadUploadingFile"], fail)(fileId, logger);
  }

  /** Nobody has taken the file or refused it: the next attempt comes soon. */
  uploadUnanswered(
    fileId: string,
    { failCount, unanswered = 0 }: Pick<UploadRecord, "failCount" | "unanswered">,
    logger: Logger,
  ): Promise<void> {
    const count = unanswered + 1;
    const tryAgain = (upload: UploadRecord) =>
      this.shouldRetry
        ? { ...pendingAgain(upload, waitUnanswered(count)), failCount, unanswered: count }
        : inState("UploadFailed", upload);
    return this.#transition(["UploadSendingFileMeta", "UploadUploadingFile"], tryAgain)(fileId, logger);
  }

  /** The server no longer knows the file, and will not take it before it is described again. */
  fileMetaLost(fileId: string, failCount: number | undefined, logger: Logger): Promise<void> {
    const describeAgain = (upload: UploadRecord) =>
      this.getNextFailureState({ ...upload, status: "UploadSendingFileMeta" }, failCount);
    return this.#transition(["UploadUploadingFile"], describeAgain)(fileId, logger);
  }

  getNextFailureState(upload: UploadRecord, failCount = 1): UploadRecord {
    const wait = this.shouldRetry ? waitAfter(failCount) : undefined;
    if (wait === undefined) return inState("UploadFailed", upload);
    return { ...pendingAgain(upload, wait), failCount };
  }

  /**
   * Checks and changes the stored upload in one transaction, so that what comes late overwrites nothing. A
   * cancelled upload stays as it is, whatever still happens to its file.
   */
  #transition(from: readonly UploadStatus[], build: (upload: UploadRecord) => UploadRecord) {
    return async (fileId: string, logger: Logger): Promise<void> => {
      const { before, after } = await Util_retry(5, () =>
        uploads().db.transaction("rw", uploads(), async () => {
          const before = await uploads().get(fileId);
          const canMove = before && before.status !== "UploadCancelled" && from.includes(before.status);
          const after = canMove ? build(before) : undefined;
          if (after) await uploads().put(after, fileId);
          return { before, after };
        }),
      );
      const { status } = existing(before);
      logger.log("Validating upload status", { fileId, status });
      if (status === "UploadCancelled") return;
      if (!after) throw new Error(`Upload status cannot be updated from ${status}`);
      logger.log("Completed validating upload status and updated upload", {
        fileId,
        originalStatus: status,
        updatedStatus: after.status,
      });
      await this.#tell(after);
    };
  }

  /** The change is stored by now: a failure here is not one of the change. */
  async #tell(upload: UploadRecord): Promise<void> {
    const { groupId } = upload;
    const subscribers = this.uploadSubscriptionManager;
    try {
      // Progress comes many times a second: the group is read only for those who follow it.
      const isFollowed = groupId !== undefined && subscribers.isGroupFollowed(groupId);
      subscribers.triggerSubscribers(upload, isFollowed ? await this.getUploads(groupId) : [], simpleError);
    } catch (error) {
      simpleError(error);
    }
  }
}

export const uploadQueue = new UploadQueue(5);

function existing(upload: UploadRecord | undefined): UploadRecord {
  if (!upload) throw new Error("Tried to update status upload which does not exist");
  return upload;
}

function to(status: UploadStatus) {
  return (upload: UploadRecord) => inState(status, upload);
}

function pendingAgain(upload: UploadRecord, wait: number): UploadRecord {
  const isMetaUnsent = upload.status === "UploadSendingFileMeta";
  return {
    ...inState(isMetaUnsent ? "UploadPendingSendFileMeta" : "UploadPendingRetryUploadFile", upload),
    nextRetry: new Date(Date.now() + wait),
  };
}

/** What an upload keeps in every state. */
function inState(status: UploadStatus, upload: Omit<UploadRecord, "status">): UploadRecord {
  const { fileUploadData, groupId, customer, user, canBeDeletedWhenDone, deviceFile } = upload;
  return {
    status,
    fileUploadData,
    groupId,
    customer,
    user,
    canBeDeletedWhenDone,
    ...(deviceFile !== undefined && { deviceFile }),
  };
}
