export const UPLOAD_STATUSES = [
  "UploadInvalid",
  "UploadWritingFileToDisk",
  "UploadWriteToDiskFailed",
  "UploadPendingSendFileMeta",
  "UploadSendingFileMeta",
  "UploadSendFileMetaFailed",
  "UploadPendingRetryUploadFile",
  "UploadUploadingFile",
  "UploadFailed",
  "Uploaded",
  "UploadCancelled",
] as const;

export type UploadStatus = (typeof UPLOAD_STATUSES)[number];

/** The description of one file. It never changes once it is made. */
export type FileUploadData = {
  fileId: string;
  fileName: string;
  fileSizeInBytes: number;
  /** Lower case, with its leading full stop. Null only for a photo of a kind that people cannot attach. */
  extension: string | null;
  createdAt: Date;
  status: string;
  mimeType: string;
  fetchUrl: string | null;
};

export type UploadInvalidReason =
  { type: "FileTooBig"; limit: number } | { type: "InvalidExtension"; validExtensions: string[] };

/** One persistent upload, stored under the id of its file. */
export type UploadRecord = {
  status: UploadStatus;
  fileUploadData: FileUploadData;
  /** The client id of the report whose answer holds the file. */
  groupId?: string;
  customer?: number;
  /** Who added it. */
  user?: number;
  canBeDeletedWhenDone: boolean;
  /** Where the device's camera left the file. It is the only copy until all pieces are written. */
  deviceFile?: string;
  failCount?: number;
  /** How many attempts in a row got no answer, though the server answers others. */
  unanswered?: number;
  nextRetry?: Date;
  bytesUploaded?: number;
  reason?: UploadInvalidReason;
};

/** One piece of a file's content. */
export type FileChunk = { data: ArrayBuffer };
