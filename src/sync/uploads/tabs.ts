import { Plat_isDevice } from "../../shell/device/host.ts";

const name = "Quelby uploads";

/** A device has no tabs, and its page may not be allowed to use locks. */
const tabLocks = (): LockManager | undefined => (Plat_isDevice() ? undefined : navigator.locks);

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
    isOpen = holdForLife(locks);
  });
  await isOpen;
}

function holdForLife(locks: LockManager): Promise<void> {
  return new Promise((resolve, reject) => {
    const life = new Promise(() => {});
    const hold = () => {
      resolve();
      return life;
    };
    locks.request(name, { mode: "shared" }, hold).catch(reject);
  });
}

/** Sends a file unless that is going on already. As long as it takes, every tab can tell. */
export async function whileSending(fileId: string, send: () => Promise<void>): Promise<void> {
  return tabLocks() ? unlessSending(fileId, send) : send();
}

/** Runs the work if no tab is sending the file. */
export async function unlessSending(fileId: string, work: () => Promise<void>): Promise<void> {
  await tabLocks()?.request(`${name}: ${fileId}`, { ifAvailable: true }, async (lock) => {
    if (lock) await work();
  });
}
