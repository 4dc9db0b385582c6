import { useEffect, useReducer } from "react";
import { Util_minute } from "../base/util/time.ts";

/** Draws the component again each minute, and when the app wakes: what it says of the time would be out of date. */
export function useEachMinute(): void {
  const [, drawAgain] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    const timer = setInterval(drawAgain, Util_minute);
    document.addEventListener("visibilitychange", drawAgain);
    return () => {
      clearInterval(timer);
      document.removeEventListener("visibilitychange", drawAgain);
    };
  }, []);
}
