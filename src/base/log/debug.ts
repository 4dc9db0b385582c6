type DebugArea = "sync" | "debug" | "localStorage" | "query" | "send" | "connection";

/** The page's own record decides, once: a stored override of it changes nothing here. */
const isOn = globalThis.ENV?.isProduction === false;

/** A line for developers: never in production, never stored, uploaded or reported. */
export function debug(namespace: `qel:${DebugArea}`): (...line: unknown[]) => void {
  return (...line) => {
    if (isOn) console.debug(namespace, ...line);
  };
}
