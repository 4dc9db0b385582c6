import type { Bus } from "../shell/bus.ts";
import { notBuilt } from "../shell/not-built.ts";
import type { LegacyStore } from "../storage/legacy-db/legacy-store.ts";

export const Sync_initialise: (legacyStore: LegacyStore, bus: Bus) => void = notBuilt("Sync_initialise");

/** Queues a sync; settles with the run that follows. */
export const Sync_sync: (label: string, bus: Bus) => Promise<void> = notBuilt("Sync_sync", Promise.resolve());

/** Starts the timer of the regular sync anew. */
export const Sync_reset: (bus: Bus) => void = notBuilt("Sync_reset");

export const Sync_stop: () => void = notBuilt("Sync_stop");
