import { err } from "./crash-report.ts";

/** The router's per-visit key, and what must never be kept or sent. */
const droppedKeys = ["_k", "token", "sessionToken", "password"];

const pair = `(?:${droppedKeys.join("|")})=[^&#"'\\\\\\s]*`;
const droppedPairs = new RegExp(`([?&])${pair}(?:&${pair})*(&?)`, "g");

/** The text with session tokens and passwords taken out of its addresses: use it on what is logged or reported. */
export function withoutSecrets(text: string): string {
  return text.replace(droppedPairs, (_pairs, before: string, after: string) => (after ? before : ""));
}

/** The current route, as log records are stamped with it. */
export function Logg_hashPath(href = globalThis.location?.href): string | undefined {
  if (!href) return undefined;
  try {
    const { pathname, searchParams } = new URL(href.replace("/#/", "/"));
    for (const key of droppedKeys) searchParams.delete(key);
    searchParams.sort();
    const query = String(searchParams);
    return query ? `${pathname}?${query}` : pathname;
  } catch (error) {
    err(error, { extra: { href: withoutSecrets(href) } });
    return undefined;
  }
}
