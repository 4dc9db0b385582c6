import { Util_sleep } from "../../base/util/async.ts";

/** What is on its way into the device's storage. */
export class PendingWrites {
  readonly #pending = new Set<Promise<unknown>>();
  #failure: { error: unknown } | undefined;

  async track<Result>(write: Promise<Result>): Promise<Result> {
    this.#pending.add(write);
    try {
      return await write;
    } catch (error) {
      this.#failure = { error };
      throw error;
    } finally {
      this.#pending.delete(write);
    }
  }

  /** Waits also for what begins when one ends, as an answer after its photo. Fails when one of them fails. */
  async settled(): Promise<void> {
    this.#failure = undefined;
    do {
      await Promise.allSettled(this.#pending);
      await Util_sleep(0);
    } while (this.#pending.size > 0);
    if (this.#failure) throw (this.#failure as { error: unknown }).error;
  }
}
