import { Util_second } from "./time.ts";

export class TimeoutError extends Error {
  override name = "TimeoutError";

  constructor() {
    super("Timeout has timed out");
  }
}

export function Util_sleep(milliseconds: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, milliseconds));
}

/**
 * Acts once the page has been awake for so many turns. While a phone sleeps time goes on: a single timer would be over as
 * it wakes up, and of these only one turn is. Gives what ends the wait.
 */
export function Util_afterTimeAwake(turns: number, milliseconds: number, act: () => void): () => void {
  let left = turns;
  const end = () => clearInterval(clock);
  const clock = setInterval(() => {
    left--;
    if (left > 0) return;
    end();
    act();
  }, milliseconds);
  return end;
}

/** Lets the page answer to input first. A timer would take seconds while nobody sees the page. */
export function Util_letInputIn(): Promise<void> {
  return new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => {
      port1.close();
      resolve();
    };
    port2.postMessage(null);
  });
}

export function Util_timeout(milliseconds: number): Promise<never> {
  return new Promise((_, reject) => setTimeout(() => reject(new TimeoutError()), milliseconds));
}

/** Fails with a `TimeoutError` when the task takes longer. The task itself goes on: nothing can cancel it. */
export function Util_withTimeout<T>(milliseconds: number, task: () => Promise<T>): Promise<T> {
  return Promise.race([Util_timeout(milliseconds), startNow(task)]);
}

/**
 * The first success of up to that many calls, or the last failure. A pause follows every failure. After the time `end`
 * no call begins.
 */
export async function Util_retry<T>(
  attempts: number,
  action: () => T | Promise<T>,
  end = Number.POSITIVE_INFINITY,
): Promise<T> {
  let failure: unknown;
  for (let attempt = 0; attempt < attempts && Date.now() < end; attempt++) {
    try {
      return await action();
    } catch (error) {
      failure = error;
      await Util_sleep(500);
    }
  }
  throw failure;
}

export async function Util_asyncNoop(..._ignored: unknown[]): Promise<void> {}

/** Starts f over all items at once. */
export function Util_mapAsync<A, B>(f: (item: A) => B | Promise<B>): (items: readonly A[]) => Promise<B[]> {
  return (items) => Promise.all(items.map((item) => startNow(() => f(item))));
}

/** Starts all tests at once; the order of the items is kept. */
export function Util_filterAsync<A>(
  test: (item: A) => boolean | Promise<boolean>,
): (items: readonly A[]) => Promise<A[]> {
  return async (items) => {
    const passes = await Util_mapAsync(test)(items);
    return items.filter((_, index) => passes[index]);
  };
}

/** Calls the task in this turn; a failure on the way becomes a rejection. */
async function startNow<T>(task: () => T | Promise<T>): Promise<T> {
  return task();
}

/**
 * Makes a queue: each task that is handed to it runs after those before it have ended, well or not. With more places
 * so many run at once.
 */
export function Util_taskQueue(places = 1): <T>(task: () => T | Promise<T>) => Promise<T> {
  const waiting: (() => void)[] = [];
  let free = places;
  return async (task) => {
    if (free > 0) free--;
    else await new Promise<void>((begin) => waiting.push(begin));
    try {
      return await task();
    } finally {
      const next = waiting.shift();
      if (next) next();
      else free++;
    }
  };
}

/** Runs the action once, when it has not been asked for during that time. */
export function Util_debounce(
  milliseconds: number,
  action: () => unknown,
): (() => void) & { cancel(): void } {
  let timer: ReturnType<typeof setTimeout>;
  const ask = () => {
    clearTimeout(timer);
    timer = setTimeout(action, milliseconds);
  };
  return Object.assign(ask, { cancel: () => clearTimeout(timer) });
}

export type RequestIdleCallback = (callback: () => void, options: { timeout: number }) => unknown;

/** Resolves as soon as the page has nothing else to do, but soon in any case: some browsers take minutes to say so. */
export function Util_whenIdle(requestIdleCallback: RequestIdleCallback): Promise<void> {
  return new Promise((resolve) => requestIdleCallback(() => resolve(), { timeout: Util_second }));
}
