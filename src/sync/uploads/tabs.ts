const name = "Quelby uploads";

/**
 * Runs the work unless another tab of the app is open. Each tab holds a shared lock for as long as it lives,
 * and the work runs under an exclusive one; a tab that opens meanwhile waits until it is done.
 */
export async function whenAlone(
  work: () => Promise<void>,
  { locks = navigator.locks as LockManager | undefined } = {},
): Promise<void> {
  if (!locks) return work(); // an old web view, which has no tabs either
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
    locks
      .request(name, { mode: "shared" }, () => {
        resolve();
        return life;
      })
      .catch(reject);
  });
}
