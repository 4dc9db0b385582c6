import { err } from "../log/crash-report.ts";
import { noteReturn } from "./away.ts";
import { Plat_isAndroid } from "./host.ts";
import { askShell } from "./patience.ts";

// Android may end the app while the camera is open. The page's path is kept in the shell's store, and the
// camera's result comes with the resume event of the restarted app.

/** What a call to the shell gave that was still open when the app ended. */
export type ResumeResult = { status: string; result?: unknown };

let pendingResult: unknown;
const followers = new Set<() => void>();

/** The name in a path of what the capture was for. */
const subject = "elementToRecover";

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

/** Whether the app ended during a capture, so that its result may still come. */
export async function Plat_awaitsCapture(
  deps: Parameters<typeof Plat_recoverPath>[0] = {},
): Promise<boolean> {
  return Plat_isCapturePath((await Plat_recoverPath(deps)) ?? "");
}

export const Plat_isCapturePath = (path: string): boolean => path.includes(`${subject}=`);

export function Plat_acceptResumeResult(
  pending: ResumeResult | null | undefined,
  { reportError = err } = {},
): void {
  if (pending?.status === "OK" && !isEmpty(pending.result)) {
    setPendingResult(pending.result);
    noteReturn();
  }
  if (pending?.status === "Error") reportError(pending.result, { extra: pending });
}

export function Plat_takePendingResult(): unknown {
  return pendingResult;
}

export function Plat_clearPendingResult(): void {
  setPendingResult(undefined);
}

/** The result may come when its page shows already. Gives the function that ends the following. */
export function Plat_followPendingResult(onChange: () => void): () => void {
  followers.add(onChange);
  return () => followers.delete(onChange);
}

function setPendingResult(result: unknown): void {
  pendingResult = result;
  for (const follower of [...followers]) follower();
}

/** The result of a capture that the person gave up: nothing, an empty text or an empty list. */
const isEmpty = (result: unknown) => !result || (Array.isArray(result) && result.length === 0);
