import type { Logger } from "../../shell/log/logger.ts";
import { notBuilt } from "../../shell/not-built.ts";
import type { FileUploadData, UploadRecord } from "./records.ts";

export type OnUpload = (upload: UploadRecord) => void;
/** Gets all uploads of the group, as they are after the change. */
export type OnGroup = (uploads: UploadRecord[]) => void;

type Transition = (fileId: string, logger: Logger) => Promise<void>;

const done = Promise.resolve();

/** Owns the uploads of this device, and is alone in moving them from state to state. */
export class UploadQueue {
  subscribe: (fileId: string, handler: OnUpload) => void = notBuilt("subscribe");
  unsubscribe: (fileId: string, handler: OnUpload) => void = notBuilt("unsubscribe");
  subscribeToGroup: (groupId: string, handler: OnGroup) => void = notBuilt("subscribeToGroup");
  unsubscribeToGroup: (groupId: string, handler: OnGroup) => void = notBuilt("unsubscribeToGroup");
  subscribeToAll: (handler: OnUpload) => void = notBuilt("subscribeToAll");
  unsubscribeToAll: (handler: OnUpload) => void = notBuilt("unsubscribeToAll");

  getUpload: (fileId: string) => Promise<UploadRecord> = notBuilt("getUpload", Promise.resolve() as never);
  getUploads: (groupId?: string) => Promise<UploadRecord[]> = notBuilt("getUploads", Promise.resolve([]));
  /** The uploads of a report, and its photos in the same form. */
  getReportUploads: (reportClientId: string) => Promise<UploadRecord[]> = notBuilt(
    "getReportUploads",
    Promise.resolve([]),
  );
  hasUnsyncedData: () => Promise<boolean> = notBuilt("hasUnsyncedData", Promise.resolve(false));

  addUpload: (
    file: FileUploadData,
    acceptedExtensions: readonly string[],
    sizeLimitInBytes: number | undefined,
    customer: number | undefined,
    groupId: string | undefined,
  ) => Promise<UploadRecord> = notBuilt("addUpload", Promise.resolve() as never);
  cancelUpload: Transition = notBuilt("cancelUpload", done);
}

export const uploadQueue = new UploadQueue();

/** Deletes the uploads with their pieces of content. */
export const Uplo_deleteUploads: (logger: Logger, uploads: readonly UploadRecord[]) => Promise<void> =
  notBuilt("Uplo_deleteUploads", done);

/** The owner of these groups no longer needs their files: each goes once it is finished. Never fails. */
export const Uplo_releaseGroups: (logger: Logger, groupIds: readonly string[]) => Promise<void> = notBuilt(
  "Uplo_releaseGroups",
  done,
);

/** Repairs what an interrupted run left. The start awaits it before it starts the timer of the pass. */
export const Uplo_resetTransientUploads: () => Promise<void> = notBuilt("Uplo_resetTransientUploads", done);

/** The start registers it: `uploadQueue.subscribeToAll(Uplo_cleanUp)`. */
export const Uplo_cleanUp: OnUpload = notBuilt("Uplo_cleanUp");
