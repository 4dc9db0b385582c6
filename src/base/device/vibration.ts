/*
 * Vibrates through the shell if it can, otherwise through the browser, which may lack `vibrate`
 * too.
 */
import { User_vibrateOn } from "../store/user-preferences.ts";

/** Only for people who want it. */
export function Plat_vibrate(
  milliseconds: number,
  { shell = globalThis.deviceShell, isWanted = User_vibrateOn } = {},
): void {
  if (!isWanted()) return;
  if (shell?.vibrate) shell.vibrate(milliseconds);
  else navigator.vibrate?.(milliseconds);
}
