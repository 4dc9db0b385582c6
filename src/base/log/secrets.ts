import { DS_getData } from "../store/get-data.ts";

/** What must never be kept or sent, and the router's per-visit key. */
export const droppedKeys = ["_k", "token", "sessionToken", "password"];

const pair = `(?:${droppedKeys.join("|")})=[^&#"'\\\\\\s]*`;
const droppedPairs = new RegExp(`([?&])${pair}(?:&${pair})*(&?)`, "g");

/**
 * The text without the present session's token, and with all tokens and passwords taken out of its addresses: use it
 * on what is logged or reported.
 */
export function withoutSecrets(text: string): string {
  const clean = text.replace(droppedPairs, (_pairs, before: string, after: string) => (after ? before : ""));
  const { accessToken } = DS_getData();
  return accessToken ? clean.replaceAll(accessToken, "") : clean;
}
