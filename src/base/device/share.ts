import { requireShell, type ShareOptions } from "./shell.ts";

/** Opens the device's share sheet, with which a person passes a text or files to another app. */
export function Sett_share(
  options: ShareOptions,
  onSuccess: () => void,
  onError: (message: unknown) => void,
  { shell = globalThis.deviceShell } = {},
): void {
  const present = requireShell(shell);
  if (!present.share) throw new Error("The device shell has no share sheet");
  present.share(options, onSuccess, onError);
}
