import { useLayoutEffect, useReducer, useRef, useState } from "react";
import { flushSync } from "react-dom";
import { hashHistory } from "../router/history.ts";

/**
 * The action, which ignores further taps while it runs, and while the app is on its way back to an earlier page. Each
 * drawing gets the same function.
 */
export function useOneRun<Args extends unknown[]>(action: (...args: Args) => Promise<unknown>) {
  const latest = useRef(action);
  useLayoutEffect(() => {
    latest.current = action;
  });
  const [, draw] = useReducer((drawings: number) => drawings + 1, 0);
  const [run] = useState(() => {
    let isRunning = false;
    return async (...args: Args): Promise<void> => {
      if (isRunning || hashHistory.isOnItsWay()) return;
      isRunning = true;
      try {
        await latest.current(...args);
      } finally {
        flushSync(draw); // a button that the action has taken away must be gone before the next tap counts
        isRunning = false;
      }
    };
  });
  return run;
}
