import { tabLocks } from "../../base/device/tab-locks.ts";

const name = "Quelby uploads";

const lockOf = (fileId: string) => `${name}: ${fileId}`;

/** Files that this page holds, each with what lets it go. */
const held = new Map<string, () => void>();

/** Files that this page holds only while some work on them runs: one is being sent, say. */
const workedOn = new Set<string>();

/**
 * Runs the work unless another tab of the app is open. Each tab holds a shared lock for as long as it lives,
 * and the work runs under an exclusive one; a tab that opens meanwhile waits until it is done.
 */
export async function whenAlone(work: () => Promise<void>): Promise<void> {
  const locks = tabLocks();
  if (!locks) return work();
  let isOpen = Promise.resolve();
  await locks.request(name, { ifAvailable: true }, async (lock) => {
    if (lock) await work();
    // Asked for before the exclusive lock ends, so that no other tab comes in between.
    isOpen = hold(locks, name, "shared", new Promise(() => {}));
  });
  await isOpen;
}

/** Until the file is let go, or the page is closed, every tab can tell that somebody works on it. */
export async function holdFile(fileId: string): Promise<void> {
  if (held.has(fileId)) return;
  const end = new Promise<void>((letGo) => held.set(fileId, letGo));
  const locks = tabLocks();
  if (locks) await hold(locks, lockOf(fileId), "exclusive", end);
}

/** Whether this page works on a file, which may be nowhere else yet, or would be sent from its beginning again. */
export const holdsFiles = (): boolean => held.size + workedOn.size > 0;

export function letFileGo(fileId: string): void {
  held.get(fileId)?.();
  held.delete(fileId);
}

/** Runs the work on a file, unless somebody works on it already. */
export async function unlessHeld(fileId: string, work: () => Promise<void>): Promise<void> {
  const locks = tabLocks();
  if (locks) {
    return locks.request(lockOf(fileId), { ifAvailable: true }, async (lock) => {
      if (!lock) return;
      workedOn.add(fileId);
      await work().finally(() => workedOn.delete(fileId));
    });
  }
  if (held.has(fileId)) return;
  await holdFile(fileId);
  await work().finally(() => letFileGo(fileId));
}

/** Resolves as soon as the lock is held. */
function hold(locks: LockManager, lock: string, mode: LockMode, end: Promise<void>): Promise<void> {
  return new Promise((resolve, reject) => {
    const start = () => {
      resolve();
      return end;
    };
    locks.request(lock, { mode }, start).catch(reject);
  });
}
