import { AppCore_waitForIdle } from "../../app-core/ui/waits.ts";
import type { Bus } from "../../base/bus.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Util_minute, Util_second } from "../../base/util/time.ts";
import { E2E_DeviceSyncComplete } from "../../base/window-events.ts";
import { Todo_doneReportsPrune, Todo_scheduledInstancesPrune } from "../../domain/todo/prune.ts";
import { Todo_sync } from "../../domain/todo/sync.ts";
import { pruneReports } from "../../domain/visits/prune-reports.ts";
import { loadEnded } from "./milestones.ts";

// These timers live as long as the page.

/** Starts the later work once the first screen is there. */
export async function startLater(): Promise<void> {
  await loadEnded.promise;
  await AppCore_waitForIdle();
  try {
    (await import("./later-work.ts")).startLaterWork();
  } catch {
    setTimeout(startLater, 10 * Util_second); // without its code nothing that is queued would ever be sent
  }
}

export async function startTodoWork(
  bus: Bus,
  prunes = [Todo_doneReportsPrune, Todo_scheduledInstancesPrune],
): Promise<void> {
  bus.registerHandler("todo_sync", () => Todo_sync());
  for (const prune of prunes) await prune();
  await Util_sleep(Date.now() % Util_minute); // puts these timers out of step with the others of each minute
  for (const prune of prunes) setInterval(() => void prune(), Util_minute);
}

export function startReportPrune(): void {
  void pruneReports();
  setInterval(() => void pruneReports(), Util_minute);
}

/** Sends what earlier people of this device left unsent. */
export function startDeviceSync(bus: Bus, first: Promise<void>): void {
  const run = async () => {
    const { Devi_syncCompletedData } = await import("../../domain/account/sync-completed-data.ts");
    await Devi_syncCompletedData();
    E2E_DeviceSyncComplete();
  };
  // One of its requests may never be answered: the run then goes on beside the work of whoever is here now.
  bus.registerHandler("device_sync", () => Promise.race([run(), Util_sleep(20 * Util_second)]));
  let isStopped = false;
  let timer: ReturnType<typeof setInterval> | undefined;
  window.addEventListener("E2E_StopSyncing", () => {
    isStopped = true;
    clearInterval(timer);
  });
  void first.then(() => {
    if (isStopped) return;
    timer = setInterval(() => void bus.addTask("device_sync", "Regular device sync"), 2 * Util_minute);
  });
}
