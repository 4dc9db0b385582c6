/** The server's description of a stored file. */
export type FileMeta = {
  fileId: string;
  fileName: string;
  fileSizeInBytes: number;
  extension: string;
  createdAt: Date;
  status: string;
  fetchUrl: string | null;
};
