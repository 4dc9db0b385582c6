import { useEffect, useRef } from "react";

/** Tells whether the page is still there. Ask after a wait, before leading anybody on: they may have left. */
export function useIsShown(): () => boolean {
  const shown = useRef(true);
  useEffect(() => {
    shown.current = true;
    return () => {
      shown.current = false;
    };
  }, []);
  return () => shown.current;
}
