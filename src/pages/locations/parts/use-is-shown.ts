import { useEffect, useRef } from "react";

/** For what a page does after a wait: who has left it stays where they are. */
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
