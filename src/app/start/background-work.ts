import type { Bus } from "../../base/bus.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Util_hour, Util_minute, Util_second } from "../../base/util/time.ts";
import { E2E_DeviceSyncComplete } from "../../base/window-events.ts";
import { Uplo_processUploads, Uplo_sendNext } from "../../sync/uploads/pass.ts";
import { Uplo_cleanUp, Uplo_resetTransientUploads, uploadQueue } from "../../sync/uploads/queue.ts";
import { Todo_doneReportsPrune, Todo_scheduledInstancesPrune } from "../../todo/prune.ts";
import { Todo_sync } from "../../todo/sync.ts";
import { Flow_reportsPrune } from "../../workflows/prune.ts";
import { pruneReports } from "../sync/prune-reports.ts";

// These timers live as long as the page.

export async function startUploads(): Promise<void> {
  await Uplo_resetTransientUploads();
  setInterval(() => void Uplo_processUploads(), 10 * Util_second);
  uploadQueue.subscribeToAll(Uplo_cleanUp);
  uploadQueue.subscribeToAll(Uplo_sendNext);
  window.addEventListener("online", () => void Uplo_sendNext());
}

export async function startTodoWork(
  bus: Bus,
  prunes = [Todo_doneReportsPrune, Todo_scheduledInstancesPrune],
): Promise<void> {
  bus.registerHandler("todo_sync", () => Todo_sync());
  for (const prune of prunes) await prune();
  await Util_sleep(Date.now() % Util_minute);
  for (const prune of prunes) setInterval(() => void prune(), Util_minute);
}

export function startFlowPrune(): void {
  startNowAndEvery(Util_hour, Flow_reportsPrune);
}

export function startReportPrune(): void {
  startNowAndEvery(Util_minute, pruneReports);
}

/** Sends what earlier people of this device left unsent. */
export function startDeviceSync(bus: Bus, first: Promise<void>): void {
  bus.registerHandler("device_sync", async () => {
    const { Devi_syncCompletedData } = await import("../sync/device-data/sync-completed-data.ts");
    await Devi_syncCompletedData();
    E2E_DeviceSyncComplete();
  });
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

function startNowAndEvery(period: number, work: () => Promise<unknown>): void {
  void work();
  setInterval(() => void work(), period);
}
