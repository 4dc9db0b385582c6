import { Util_sleep } from "../../base/util/async.ts";

/** What is on its way into the device's storage. */
export class PendingWrites {
  readonly #pending = new Set<Promise<unknown>>();
  readonly #failures: unknown[] = [];

  async track<Result>(write: Promise<Result>): Promise<Result> {
    this.#pending.add(write);
    try {
      return await write;
    } catch (error) {
      this.#failures.push(error);
      throw error;
    } finally {
      this.#pending.delete(write);
    }
  }

  /** Waits also for what begins when one ends, as an answer after its photo. Fails when one of them fails. */
  async settled(): Promise<void> {
    this.#failures.length = 0;
    do {
      await Promise.allSettled(this.#pending);
      await Util_sleep(0);
    } while (this.#pending.size > 0);
    if (this.#failures.length > 0) throw this.#failures[0];
  }
}
