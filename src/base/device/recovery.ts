import { err } from "../log/crash-report.ts";
import { noteReturn } from "./away.ts";
import { Plat_isAndroid } from "./host.ts";
import { askShell } from "./patience.ts";

// Android may end the app while the camera is open. The page's path is kept in the shell's store, and the
// camera's result comes with the resume event of the restarted app.

/** What a call to the shell gave that was still open when the app ended. */
export type ResumeResult = { status: string; result?: unknown };

let pendingResult: unknown;

export async function Plat_saveRecoveryPath(
  path: string,
  { shell = globalThis.deviceShell } = {},
): Promise<void> {
  if (!shell || !Plat_isAndroid(shell)) return;
  await askShell("restartStore.set", () => shell.restartStore.set("path", path));
}

export async function Plat_recoverPath({ shell = globalThis.deviceShell } = {}): Promise<string | null> {
  if (!shell || !Plat_isAndroid(shell)) return null;
  return (await askShell("restartStore.get", () => shell.restartStore.get("path"))) ?? null;
}

export function Plat_acceptResumeResult(
  pending: ResumeResult | null | undefined,
  { reportError = err } = {},
): void {
  if (pending?.status === "OK") {
    pendingResult = pending.result;
    noteReturn();
  }
  if (pending?.status === "Error") reportError(pending.result, { extra: pending });
}

export function Plat_takePendingResult(): unknown {
  return pendingResult;
}

export function Plat_clearPendingResult(): void {
  pendingResult = undefined;
}
