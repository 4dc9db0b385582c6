import { tabLocks } from "../base/device/tab-locks.ts";
import { Util_afterTimeAwake } from "../base/util/async.ts";
import { Util_minute } from "../base/util/time.ts";
import { holdSession, type SyncSession, untilPersonLeaves } from "./session.ts";

/** A run that takes more minutes counts as dead: its request will never be answered. */
const longestRun = 30;

/** By the name under which they take turns. */
const lastRuns = new Map<string, Promise<unknown>>();

/**
 * Makes a task that never runs twice at a time, nor beside another one of that name, whatever the task bus or
 * another tab of the app does. Who asks while a run is under way gets the one after it.
 */
export function oneRunAtATime(name: string, run: () => Promise<void>): () => Promise<void> {
  let next: Promise<void> | undefined;

  const start = () => {
    next = undefined;
    return new Promise<void>((resolve, reject) => {
      const endWait = Util_afterTimeAwake(longestRun, Util_minute, resolve);
      run().then(resolve, reject).finally(endWait);
    });
  };
  const inTurn = (): Promise<void> => {
    const locks = tabLocks();
    if (locks) return locks.request(name, start);
    const turn = Promise.resolve(lastRuns.get(name)).then(start);
    lastRuns.set(
      name,
      turn.catch(() => {}),
    );
    return turn;
  };
  return () => {
    next ??= inTurn();
    return next;
  };
}

/**
 * The same for work that belongs to whoever asks for it. Its turn ends when they leave, and who signs in next need not
 * wait for a request of theirs. What then still runs must neither store nor send anything: `run` heeds its session.
 */
export function oneRunPerPerson(
  name: string,
  run: (session: SyncSession) => Promise<void>,
): () => Promise<void> {
  let session: SyncSession | undefined;
  let ask = async () => {};
  return () => {
    if (!session?.isCurrent()) {
      const own = holdSession();
      session = own;
      // They may leave before it is their turn.
      ask = oneRunAtATime(name, async () => {
        if (own.isCurrent()) await untilPersonLeaves(() => run(own));
      });
    }
    return ask();
  };
}
