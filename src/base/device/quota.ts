/*
 * Turns the callback-style quota query of `webkitTemporaryStorage` into a promise of both byte
 * counts; without that property the promise is rejected.
 */
import { err } from "../log/crash-report.ts";

type Quota = { usedBytes: number; grantedBytes: number };

type TemporaryStorage = {
  queryUsageAndQuota(
    onAnswer: (usedBytes: number, grantedBytes: number) => void,
    onRefusal: (error: unknown) => void,
  ): void;
};

declare global {
  interface Navigator {
    webkitTemporaryStorage?: TemporaryStorage;
  }
}

/** How much of its storage the page uses, and how much it may. */
export function queryUsageAndQuota({
  storage = globalThis.navigator?.webkitTemporaryStorage,
  reportError = err,
} = {}): Promise<Quota> {
  return new Promise((resolve, reject) => {
    if (!storage) return reject(new Error("Storage API unavailable"));
    storage.queryUsageAndQuota(
      (usedBytes, grantedBytes) => resolve({ usedBytes, grantedBytes }),
      (error) => {
        // A refused query is reported and rejected as well, whereas a missing API is only
        // rejected, so callers have to handle both.
        reportError(error, { tags: { context: "queryUsageAndQuota failed" } });
        reject(error);
      },
    );
  });
}
