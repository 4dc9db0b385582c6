export type PostStatus =
  "synced" | "pendingSync" | "pendingReportUpload" | "pendingFileUpload" | "syncFailed";

/** A post of a unit's, location's or procedure's timeline. -1 stands for "none" in the target fields. */
export type Post = {
  id: string;
  unit: number | null;
  location: number | null;
  workflow: number;
  procedure: number;
  createdAt: Date;
  createdBy: number;
  lastModifiedAt: Date;
  lastModifiedBy: number;
  lastModifiedType: "created" | "updated" | "commented" | "deleted";
  serverSyncTime: Date | null;
  isDeleted: boolean;
  commentCount: number;
  contentType: "file" | "photo" | "report" | "text" | "video" | "reportReference";
  status: PostStatus;

  // "file", "photo", "video"
  mimeType?: string;
  title?: string;
  url?: string;
  thumbnail?: string;
  fileSizeInBytes?: number;
  processingStatus?: unknown;
  /** In place of the address while the file waits for its upload. */
  fileId?: string;

  // "text"
  text?: string;

  // "report", "reportReference"
  report?: number;
  reportClientId?: string;
  reportParentClientId?: string;
  reportTitle?: string;
  reportActivities?: number;
  reportWorkflowName?: string;
  reportWorkflowId?: number;
  reportStatus?: number | null;
  /** Device only: the report is still being filled in. */
  inProgress?: boolean;
};
