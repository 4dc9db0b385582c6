import { decode, type Params, Rout_match } from "./pattern.ts";
import type { Route } from "./route.ts";

type Address = { pathname: string; query: Record<string, string> };

/** Takes an address apart. Everything in a query is text. */
export function Rout_readAddress(address: string): Address {
  const [pathname = "", ...rest] = address.split("?");
  const pairs = rest.join("?").split("&").filter(Boolean);
  const entries = pairs.map((pair) => {
    const [key = "", ...value] = pair.split("=");
    return [decode(key), decode(value.join("="))];
  });
  return { pathname: pathname || "/", query: Object.fromEntries(entries) };
}

/** The first route that covers the whole path. */
export function Rout_find(routes: Route[], pathname: string): { route: Route; params: Params } | null {
  for (const route of routes) {
    const params = Rout_match(route.pattern, pathname);
    if (params) return { route, params };
  }
  return null;
}
