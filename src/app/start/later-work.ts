import { Util_hour, Util_minute, Util_second } from "../../base/util/time.ts";
import { Flow_reportsPrune } from "../../domain/reports/prune.ts";
import { tellOfLateAnswers } from "../../pages/reports/late-answers.tsx";
import { Uplo_resumeDeviceFiles } from "../../sync/uploads/intake.ts";
import { Uplo_processUploads, Uplo_sendNext } from "../../sync/uploads/pass.ts";
import { Uplo_cleanUp, uploadQueue } from "../../sync/uploads/queue.ts";

/** Work that the first screen does not need: its code is loaded later. The timers live as long as the page. */
export function startLaterWork(): void {
  uploadQueue.subscribeToAll(Uplo_cleanUp);
  uploadQueue.subscribeToAll(Uplo_sendNext);
  setInterval(() => void Uplo_processUploads(), 10 * Util_second);
  window.addEventListener("online", () => void Uplo_sendNext());
  void Uplo_resumeDeviceFiles();
  setInterval(() => void Uplo_resumeDeviceFiles(), Util_minute);

  tellOfLateAnswers();
  void Flow_reportsPrune();
  setInterval(() => void Flow_reportsPrune(), Util_hour);
}
