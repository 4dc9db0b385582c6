import type { Bus } from "../base/bus.ts";
import { DS_getData } from "../base/store/get-data.ts";
import { Util_sleep } from "../base/util/async.ts";
import { Util_second } from "../base/util/time.ts";

// Asking for a sync is apart from running it: everybody may ask.

/** The name under which syncs take turns, in whichever tab they run. */
export const syncTurn = "Quelby sync";

let timer: ReturnType<typeof setInterval> | undefined;
let running: Promise<unknown> = Promise.resolve();

/** Whoever runs a sync says so here, for those who wait for its end. */
export function Sync_noteRun(run: Promise<unknown>): void {
  running = run.catch(() => {});
}

/** Resolves when no sync is running, or after five seconds: a request may never be answered. */
export async function Sync_whenIdle(): Promise<void> {
  await Promise.race([running, Util_sleep(5 * Util_second)]);
}

/** Queues a sync; settles with the run that follows. */
export function Sync_sync(label: string, bus: Bus): Promise<void> {
  return bus.addTask("sync", label);
}

/** Starts the timer of the regular sync anew. */
export function Sync_reset(bus: Bus): void {
  Sync_stop();
  timer = setInterval(() => {
    Sync_sync("Regular sync", bus).catch(() => {}); // the bus reports it
  }, DS_getData().syncInterval);
}

export function Sync_stop(): void {
  clearInterval(timer);
}
