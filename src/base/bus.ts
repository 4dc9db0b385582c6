/*
 * Queues background tasks and runs them through registered handlers. A request either adds a task
 * or joins one that is still waiting, and adding starts the processing loop unless it is already
 * running. The loop takes tasks from the front of the queue, runs the first handler of the type
 * under a time limit, and then settles the promises of those who asked. A handler must be
 * registered before the first request of its type. A failed task is reported and the loop goes on.
 */
import { type RequestIdleCallback, Util_whenIdle, Util_withTimeout } from "./util/async.ts";

export type BusOptions = {
  singleHandlerPerType: boolean;
  /** A request joins a waiting task of its type instead of queueing anew. */
  singleTaskOfTypeInQueue: boolean;
  defaultTimeout: number;
  log: (line: string) => void;
  reportError: (error: unknown) => void;
  requestIdleCallback?: RequestIdleCallback;
};

type Task = {
  type: string;
  label: string;
  timeout?: number;
  /**
   * Holds one callback for each request that the task serves, so requests that joined settle
   * together. `rejects` grows in step with it.
   */
  resolves: (() => void)[];
  rejects: ((error: unknown) => void)[];
};

type Handler = { type: string; action: () => Promise<unknown> };

/** Runs the app's background work one task at a time, in arrival order. */
export class Bus {
  readonly opts: BusOptions;
  readonly queue: Task[] = [];
  readonly handlers: Handler[] = [];
  isProcessing = false;

  constructor(opts: BusOptions) {
    this.opts = opts;
  }

  /** Settles with a run of the type that starts after this request. */
  addTask(type: string, label: string, timeout?: number): Promise<void> {
    return new Promise((resolve, reject) => {
      // A throw inside the promise's executor turns into a rejection, so callers meet a missing
      // handler as a failed promise, not as an exception.
      if (!this.hasHandlerForType(type)) throw new Error(`No registered handler for task type ${type}`);
      // Searches only the queue, which a task leaves when it starts. A request made during a run
      // therefore gets a new task and does not settle with work that began before it.
      const waiting = this.opts.singleTaskOfTypeInQueue ? this.findTaskOfType(type) : undefined;
      if (waiting) {
        waiting.resolves.push(resolve);
        waiting.rejects.push(reject);
        this.#log({ type, label }, `deffered to previous task "${waiting.label}"`);
        return;
      }
      const task = { type, label, timeout, resolves: [resolve], rejects: [reject] };
      this.queue.push(task);
      this.#log(task, `queued. ${this.queue.length} tasks in queue.`);
      void this.startProcessing();
    });
  }

  registerHandler(type: string, action: () => Promise<unknown>): void {
    if (this.opts.singleHandlerPerType && this.hasHandlerForType(type)) {
      throw new Error(`Already has handler registered for task type ${type}`);
    }
    this.handlers.push({ type, action });
  }

  hasTaskOfType(type: string): boolean {
    return this.findTaskOfType(type) !== undefined;
  }

  hasHandlerForType(type: string): boolean {
    return this.findHandlerForType(type) !== undefined;
  }

  findTaskOfType(type: string): Task | undefined {
    return this.queue.find((task) => task.type === type);
  }

  findHandlerForType(type: string): Handler | undefined {
    return this.handlers.find((handler) => handler.type === type);
  }

  logQueue(): void {
    // Functions inside arrays become null in JSON, so the callbacks show only as how many requests
    // wait on a task.
    this.opts.log(JSON.stringify(this.queue, null, 2));
  }

  async startProcessing(): Promise<void> {
    // One loop serves all callers: a task pushed while it runs is picked up by its next check of
    // the queue.
    if (this.isProcessing) return;
    this.isProcessing = true;
    while (this.queue.length > 0) {
      try {
        await this.processTask();
      } catch (error) {
        this.opts.reportError(error);
      }
    }
    // Nothing is awaited between the last check of the queue and this line, so no task can slip in
    // and be left without a loop.
    this.isProcessing = false;
  }

  async processTask(): Promise<void> {
    const { requestIdleCallback, defaultTimeout, reportError } = this.opts;
    if (requestIdleCallback) await Util_whenIdle(requestIdleCallback);

    // Taken only after the idle wait, so that requests arriving during the wait can still join
    // this task. The loop has checked that the queue isn't empty.
    const task = this.queue.shift()!;
    this.#log(task, `started. ${this.queue.length} tasks waiting.`);
    try {
      const { action } = this.findHandlerForType(task.type)!;
      // A timeout of 0 counts as none given and falls back to the default.
      await Util_withTimeout(task.timeout || defaultTimeout, action);
    } catch (error) {
      this.#log(task, "failed");
      reportError(error);
      for (const reject of task.rejects) reject(error);
      return;
    }
    this.#log(task, "completed successfully");
    for (const resolve of task.resolves) resolve();
  }

  #log({ type, label }: Pick<Task, "type" | "label">, ending: string): void {
    this.opts.log(`Bus: Task ${type} "${label}" ${ending}`);
  }
}
