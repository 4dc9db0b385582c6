import { Plat_isDevice } from "./host.ts";

/** Locks that all tabs of the app share. A device has no tabs, and its page may not be allowed to use locks. */
export function tabLocks(): LockManager | undefined {
  return Plat_isDevice() ? undefined : globalThis.navigator?.locks;
}
