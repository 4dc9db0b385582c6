/*
 * Tells what the app runs on by looking at the device shell, the page's address and the screen.
 * The shell is read at each call unless the caller passes one.
 */
import type { DeviceInfo } from "./shell.ts";

export function Plat_isDevice(shell = globalThis.deviceShell): boolean {
  return shell !== undefined;
}

export function Plat_isIOS(shell = globalThis.deviceShell): boolean {
  // Without a shell or its device info this compares undefined, so the answer is false, as it is
  // for Android.
  return shell?.device?.platform.toUpperCase() === "IOS";
}

export function Plat_isAndroid(shell = globalThis.deviceShell): boolean {
  return shell?.device?.platform.toUpperCase() === "ANDROID";
}

/** Whether the page was opened from a local file. */
export function Plat_isWebFileMode(
  shell = globalThis.deviceShell,
  { hostname }: { hostname: string } = location,
): boolean {
  // A page inside a shell never counts, whatever its host name.
  return !Plat_isDevice(shell) && hostname === "";
}

/** Asks the screen, not the window. */
export function Plat_isSmallScreen({ width }: { width: number } = screen): boolean {
  return width < 768;
}

export function Plat_getDevice(shell = globalThis.deviceShell): DeviceInfo | undefined {
  return shell?.device;
}
