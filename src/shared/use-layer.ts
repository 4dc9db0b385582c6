import { useLayoutEffect, useRef } from "react";
import { addLayer } from "./layers.ts";

/** While `isOpen`, Escape and the device's Back call `close`, and reach nothing beneath. */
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
