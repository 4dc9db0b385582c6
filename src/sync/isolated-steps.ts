import type { Logger } from "../base/log/logger.ts";
import type { SyncSession } from "./session.ts";

type Work = () => unknown;

/** Steps of a sync that run side by side: one that fails is logged, and the others go on. */
export class IsolatedSteps {
  /** Whether each step that stores what came down has succeeded so far. */
  isAllStored = true;
  readonly #logger: Logger;
  readonly #session: SyncSession;
  readonly #running: Promise<boolean>[] = [];

  constructor(logger: Logger, session: SyncSession) {
    this.#logger = logger;
    this.#session = session;
  }

  /** Settles with whether the step succeeded. */
  run(work: Work): Promise<boolean> {
    const step = this.#attempt(work);
    this.#running.push(step);
    return step;
  }

  /** The same for a step that stores what came down. */
  store(work: Work): Promise<boolean> {
    return this.run(async () => {
      try {
        await work();
      } catch (error) {
        this.isAllStored = false;
        throw error;
      }
    });
  }

  /** Resolves when every step has ended, also those that a running one started. */
  async settle(): Promise<void> {
    while (this.#running.length > 0) await Promise.all(this.#running.splice(0));
  }

  async #attempt(work: Work): Promise<boolean> {
    try {
      this.#session.check();
      await work();
      return true;
    } catch (error) {
      if (this.#session.isCurrent()) this.#logger.error(error);
      return false;
    }
  }
}
