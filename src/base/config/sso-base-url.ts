import { settings } from "../settings.ts";

declare global {
  /** The desktop host's own sign-on address, set before the app's script. */
  var desktopAuthUrl: string | undefined;
}

/** Decided once, from the record that the page came with: a stored override of it comes too late on purpose. */
export const ssoBaseUrl: string =
  globalThis.desktopAuthUrl || (globalThis.ENV?.isTest ? "http://127.0.0.1:7000" : settings.signOnUrl);
