/*
 * Keeps file bytes by id behind one interface, either in a map that ends with the process or as
 * one file per id in a folder.
 */
import { mkdir, readFile, writeFile } from "node:fs/promises";
import { join } from "node:path";

/** The bytes of uploaded files, by file id. */
export interface FileContents {
  read(fileId: string): Promise<Buffer | undefined>;
  write(fileId: string, bytes: Buffer): Promise<void>;
}

export function contentsInMemory(): FileContents {
  const files = new Map<string, Buffer>();
  return {
    read: async (fileId) => files.get(fileId),
    write: async (fileId, bytes) => void files.set(fileId, bytes),
  };
}

export function contentsInFolder(folder: string): FileContents {
  // Encoding turns a slash in an id into %2F, so that "a/b" becomes the single file a%2Fb.content
  // instead of a path into a subfolder.
  const path = (fileId: string) => join(folder, `${encodeURIComponent(fileId)}.content`);
  return {
    read: (fileId) => readFile(path(fileId)).catch(() => undefined),
    write: async (fileId, bytes) => {
      await mkdir(folder, { recursive: true });
      await writeFile(path(fileId), bytes);
    },
  };
}
