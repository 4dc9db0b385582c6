import { createHash, randomUUID } from "node:crypto";

const tagOf = (bytes: Buffer): string => `"${createHash("sha1").update(bytes).digest("hex")}"`;

/** Parts of files under way, until they are put together. A restart loses them: the app sends them again. */
export class Uploads {
  #started = new Map<string, { fileId: string; parts: Map<number, Buffer> }>();

  /** A new attempt replaces the former one: the app always sends every part again. */
  start(fileId: string): string {
    for (const [uploadId, upload] of this.#started) {
      if (upload.fileId === fileId) this.#started.delete(uploadId);
    }
    const uploadId = randomUUID();
    this.#started.set(uploadId, { fileId, parts: new Map() });
    return uploadId;
  }

  /** Takes a part and gives its tag, or nothing when the upload isn't known. */
  take(uploadId: string, part: number, bytes: Buffer): string | undefined {
    const upload = this.#started.get(uploadId);
    upload?.parts.set(part, bytes);
    return upload && tagOf(bytes);
  }

  /** The whole file, when the tags are those of its parts in order. */
  complete(uploadId: string, tags: string[]): Buffer | undefined {
    const upload = this.#started.get(uploadId);
    const parts = tags.flatMap((tag, index) => {
      const bytes = upload?.parts.get(index + 1);
      return bytes && tagOf(bytes) === tag ? [bytes] : [];
    });
    if (!upload || parts.length !== upload.parts.size || parts.length !== tags.length) return undefined;
    this.#started.delete(uploadId);
    return Buffer.concat(parts);
  }
}
