/*
 * Keeps handlers by file and by group and passes each changed upload on to them. It reads no
 * storage: whoever calls triggerSubscribers brings the upload and the rows of its group. Handlers
 * run one after another within that call, and what one of them throws goes to onError without
 * stopping the next.
 */
import type { UploadRecord } from "../../../storage/rows/upload.ts";

type Handler<Value> = (value: Value) => unknown;

export type OnUpload = Handler<UploadRecord>;
/** Gets all uploads of the group, as they are after the change. */
export type OnGroup = Handler<UploadRecord[]>;

/** Handlers by key, called in the order in which they came. One that came twice is called twice. */
class Handlers<Value> {
  #byKey = new Map<string, Handler<Value>[]>();

  add(key: string, handler: Handler<Value>): void {
    // A new list instead of a push: a handler that subscribes during a call leaves the list being
    // walked as it is.
    this.#byKey.set(key, [...(this.#byKey.get(key) ?? []), handler]);
  }

  remove(key: string, handler: Handler<Value>): void {
    const handlers = this.#byKey.get(key) ?? [];
    const first = handlers.indexOf(handler);
    if (first < 0) throw new Error("Subscriber does not exist");
    // Only the first match goes, so of a handler that was added twice one stays.
    const others = handlers.filter((_, index) => index !== first);
    if (others.length > 0) this.#byKey.set(key, others);
    else this.#byKey.delete(key);
  }

  has(key: string): boolean {
    return this.#byKey.has(key);
  }

  call(key: string, value: Value, onError: (error: unknown) => void): void {
    for (const handler of this.#byKey.get(key) ?? []) {
      try {
        handler(value);
      } catch (error) {
        onError(error);
      }
    }
  }
}

/**
 * Stands in the same map as the file ids, so no file may bear it as its id.
 */
const everyFile = "every file";

/** Who follows which uploads. */
export class UploadSubscriptionManager {
  #files = new Handlers<UploadRecord>();
  #groups = new Handlers<UploadRecord[]>();

  subscribe = (fileId: string, handler: OnUpload) => this.#files.add(fileId, handler);
  unsubscribe = (fileId: string, handler: OnUpload) => this.#files.remove(fileId, handler);
  subscribeToGroup = (groupId: string, handler: OnGroup) => this.#groups.add(groupId, handler);
  unsubscribeToGroup = (groupId: string, handler: OnGroup) => this.#groups.remove(groupId, handler);
  isGroupFollowed = (groupId: string) => this.#groups.has(groupId);
  subscribeToAll = (handler: OnUpload) => this.#files.add(everyFile, handler);
  unsubscribeToAll = (handler: OnUpload) => this.#files.remove(everyFile, handler);

  /**
   * Handlers of the file come first, then those of its group, then those that follow all files.
   */
  triggerSubscribers(upload: UploadRecord, group: UploadRecord[], onError: (error: unknown) => void): void {
    this.#files.call(upload.fileUploadData.fileId, upload, onError);
    if (upload.groupId !== undefined) this.#groups.call(upload.groupId, group, onError);
    this.#files.call(everyFile, upload, onError);
  }
}
