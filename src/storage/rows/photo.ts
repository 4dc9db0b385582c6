/** A photo of a visit, kept whole as a data address until it is sent. */
export type PhotoRecord = {
  fileName: string;
  dataURI: string;
  /** Without a full stop. */
  extension: string;
  status: "pendingUpload" | "uploaded";
  reportClientId: string | null;
};

/** The name of the row in `photos` that holds the picture. */
export type FileRecord = { fileId?: number; fileName: string };

/** A picture of the server's, kept under its address. */
export type CachedImage = { data: Blob };
