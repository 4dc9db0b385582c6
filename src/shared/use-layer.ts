import { useLayoutEffect, useRef } from "react";
import { addLayer } from "./layers.ts";

/** While it is open, Escape and the device's Back ask to close it, and nothing beneath. */
export function useLayer(isOpen: boolean, close: () => void): void {
  const latest = useRef(close);
  latest.current = close;
  useLayoutEffect(() => {
    if (isOpen) return addLayer({ close: () => latest.current() });
  }, [isOpen]);
}

/** The same for class components, which draw it while they are open. */
export function OpenLayer({ close }: { close: () => void }): null {
  useLayer(true, close);
  return null;
}
