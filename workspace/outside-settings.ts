import { fixedPorts } from "./servers.ts";

/** What a build must be told so that people sign in on this machine, and maps and routes come from it, too. */
export function outsideSettings(): Record<string, string> {
  const address = `http://127.0.0.1:${fixedPorts.outside}`;
  return {
    VITE_SIGN_ON_URL: `http://127.0.0.1:${fixedPorts.signOn}`,
    VITE_MAP_TILES_URL: address,
    VITE_GEOCODING_URL: address,
    VITE_ROUTE_PLANNING_URL: address,
    VITE_MAP_SEARCH_URL: `${address}/search`,
  };
}
