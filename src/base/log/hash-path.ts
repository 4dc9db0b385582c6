/*
 * Reduces an address to its path and sorted query, without the dropped keys.
 */
import { err } from "./crash-report.ts";
import { droppedKeys, withoutSecrets } from "./secrets.ts";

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
