import { Uplo_chunkSize } from "../../api/upload-client.ts";
import { fileChunks, uploads } from "../../storage/device-db/device-db.ts";
import type { UploadRecord } from "../../storage/rows/upload.ts";

// Each file lies on the device in the pieces in which it is sent, so that neither needs it whole in memory.

export type ByteSource = {
  byteLength: number;
  /** Up to but not including `end`. */
  slice(start: number, end: number): Promise<ArrayBuffer>;
};

export type ReadChunk = (index: number) => Promise<ArrayBuffer>;

export class ChunkIndexError extends Error {
  override name = "ChunkIndexError";

  constructor(
    readonly chunkIndex: number,
    readonly totalBytes: number,
  ) {
    super("Chunk index out of bounds");
  }
}

export function Uplo_bufferSource(bytes: Uint8Array): ByteSource {
  return {
    byteLength: bytes.byteLength,
    slice: async (start, end) => bytes.slice(start, end).buffer as ArrayBuffer,
  };
}

export function Uplo_fileSource(file: Blob): ByteSource {
  return {
    byteLength: file.size,
    slice: (start, end) => file.slice(start, end).arrayBuffer(),
  };
}

export function Uplo_chunkCount(sizeInBytes: number): number {
  return Math.max(0, Math.ceil(sizeInBytes / Uplo_chunkSize()));
}

export function Uplo_chunkReader({ byteLength, slice }: ByteSource): ReadChunk {
  return async (index) => {
    const start = index * Uplo_chunkSize();
    if (start >= byteLength) throw new ChunkIndexError(index, byteLength);
    return slice(start, Math.min(start + Uplo_chunkSize(), byteLength));
  };
}

/** One after the other; the first failure ends the walk. */
export async function Uplo_forEachChunk(
  sizeInBytes: number,
  read: ReadChunk,
  handle: (index: number, bytes: ArrayBuffer) => unknown,
): Promise<void> {
  for (let index = 0; index < Uplo_chunkCount(sizeInBytes); index++) {
    await handle(index, await read(index));
  }
}

const chunkKey = (fileId: string, index: number) => `${fileId}-${index}`;

export async function Uplo_writeChunk(fileId: string, index: number, data: ArrayBuffer): Promise<void> {
  await fileChunks().put({ data }, chunkKey(fileId, index));
}

export async function Uplo_readChunk(fileId: string, index: number): Promise<ArrayBuffer> {
  const chunk = await fileChunks().get(chunkKey(fileId, index));
  if (!chunk) throw new Error(`The device does not hold piece ${index} of file ${fileId}`);
  return chunk.data;
}

export function Uplo_writeChunks(fileId: string, source: ByteSource): Promise<void> {
  const write = (index: number, bytes: ArrayBuffer) => Uplo_writeChunk(fileId, index, bytes);
  return Uplo_forEachChunk(source.byteLength, Uplo_chunkReader(source), write);
}

/** Whether the device holds all pieces. They are written in order: with the last one all are there. */
export async function isWhole({ fileUploadData }: UploadRecord): Promise<boolean> {
  const count = Uplo_chunkCount(fileUploadData.fileSizeInBytes);
  const last = chunkKey(fileUploadData.fileId, count - 1);
  return count === 0 || (await fileChunks().where(":id").equals(last).count()) > 0;
}

export async function Uplo_deleteChunks(files: readonly UploadRecord[]): Promise<void> {
  const keys = files.flatMap(({ fileUploadData: { fileId, fileSizeInBytes } }) =>
    Array.from({ length: Uplo_chunkCount(fileSizeInBytes) }, (_, index) => chunkKey(fileId, index)),
  );
  await fileChunks().bulkDelete(keys);
}

/** Pieces of files that the queue no longer knows: whoever wrote them was ended too soon to delete them. */
export async function deleteStrayChunks(): Promise<void> {
  const known = new Set(await uploads().toCollection().primaryKeys());
  const stored = await fileChunks().toCollection().primaryKeys();
  await fileChunks().bulkDelete(stored.filter((key) => !known.has(key.slice(0, key.lastIndexOf("-")))));
}

/** The content of a queued file, or nothing when it is unknown or empty. */
export async function readBlob(fileId: string): Promise<Blob | null> {
  const upload = await uploads().get(fileId);
  if (!upload || upload.fileUploadData.fileSizeInBytes <= 0) return null;
  const { fileSizeInBytes, mimeType } = upload.fileUploadData;
  // Browsers keep blobs outside the page. As bytes, a film would lie in the page's memory whole.
  const pieces: Blob[] = [];
  const read: ReadChunk = (index) => Uplo_readChunk(fileId, index);
  await Uplo_forEachChunk(fileSizeInBytes, read, (_, bytes) => pieces.push(new Blob([bytes])));
  return new Blob(pieces, { type: mimeType });
}
