import type { httpClient } from "../../api/service.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Util_minute } from "../../base/util/time.ts";
import type { UploadRecord } from "../../storage/rows/upload.ts";
import { Uplo_findByFileIdPrefix } from "../../sync/uploads/lists.ts";
import { Uplo_isFileOnDisk, Uplo_isInvalid } from "../../sync/uploads/states.ts";
import type { PromiseState } from "../ui/promise-state.tsx";
import type { FileUrlStates } from "./widget-contract.ts";

type Deps = {
  readBlob: (fileId: string) => Promise<Blob | null>;
  getFile: typeof httpClient.getFile;
  onChange: (states: FileUrlStates) => void;
  sleep?: typeof Util_sleep;
};

const inProgress: PromiseState<string> = { status: "in-progress", cancel: () => {} };

/**
 * Finds an address for each file of a report: an object address for what this device took, the server's for what
 * colleagues took. It makes the object addresses and releases them all at the end.
 */
export class FileAddresses {
  #states: FileUrlStates = new Map();
  /** Files of this device whose content is not written yet, or could not be. */
  readonly #unwritten = new Set<string>();
  readonly #objectAddresses: string[] = [];
  #isReleased = false;

  constructor(private readonly deps: Deps) {}

  /** Looks for the addresses of new files, and again for files whose content was not written yet. */
  follow(fileIds: readonly string[], uploads: readonly UploadRecord[]): void {
    for (const fileId of fileIds) {
      if (this.#states.has(fileId) && !this.#unwritten.has(fileId)) continue;
      const upload = Uplo_findByFileIdPrefix(uploads, fileId);
      if (upload) this.#takeFromDevice(fileId, upload);
      else if (!this.#states.has(fileId)) void this.#askServer(fileId);
    }
  }

  release(): void {
    this.#isReleased = true;
    for (const address of this.#objectAddresses) URL.revokeObjectURL(address);
  }

  #takeFromDevice(fileId: string, upload: UploadRecord): void {
    const { fetchUrl } = upload.fileUploadData;
    if (fetchUrl) {
      this.#set(fileId, { status: "resolved", value: fetchUrl });
    } else if (Uplo_isFileOnDisk(upload)) {
      this.#unwritten.delete(fileId);
      void this.#readBack(fileId);
    } else {
      this.#unwritten.add(fileId);
      const hasFailed = Uplo_isInvalid(upload) || upload.status === "UploadWriteToDiskFailed";
      this.#set(fileId, hasFailed ? { status: "rejected", error: new Error(upload.status) } : inProgress);
    }
  }

  async #readBack(fileId: string): Promise<void> {
    this.#set(fileId, inProgress);
    try {
      const blob = await this.deps.readBlob(fileId);
      if (this.#isReleased) return;
      if (!blob) throw new Error("The device holds nothing of the file");
      const value = URL.createObjectURL(blob);
      this.#objectAddresses.push(value);
      this.#set(fileId, { status: "resolved", value });
    } catch (error) {
      this.#set(fileId, { status: "rejected", error });
    }
  }

  /** A colleague's file may still be on its way to the server. */
  async #askServer(fileId: string): Promise<void> {
    const { getFile, sleep = Util_sleep } = this.deps;
    this.#set(fileId, inProgress);
    while (!this.#isReleased) {
      try {
        const value = await getFile(fileId, { doNotRedirect: true });
        return this.#set(fileId, { status: "resolved", value });
      } catch {
        await sleep(Util_minute);
      }
    }
  }

  #set(fileId: string, state: PromiseState<string>): void {
    // An unchanged state is not told: the page would draw, and call `follow` again, without end.
    if (this.#isReleased || this.#states.get(fileId)?.status === state.status) return;
    this.#states = new Map(this.#states).set(fileId, state);
    this.deps.onChange(this.#states);
  }
}
