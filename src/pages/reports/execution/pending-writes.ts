import { Util_sleep } from "../../../base/util/async.ts";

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

  /** Waits for all writes, also for those that follow another, as an answer its photo. Fails when one fails. */
  async settled(): Promise<void> {
    this.#failures.length = 0;
    do {
      await Promise.allSettled(this.#pending);
      await Util_sleep(0);
    } while (this.#pending.size > 0);
    if (this.#failures.length > 0) throw this.#failures[0];
  }
}

const ofReports = new Map<string, PendingWrites>();

/** The same each time the report is opened: who comes back must not finish it without a file that is still being stored. */
export function pendingWritesOf(reportId: string): PendingWrites {
  const known = ofReports.get(reportId) ?? new PendingWrites();
  ofReports.set(reportId, known);
  return known;
}
