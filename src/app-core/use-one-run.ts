import { useLayoutEffect, useRef, useState } from "react";

/** The action, which ignores further taps while it runs. Each drawing gets the same function. */
export function useOneRun<Args extends unknown[]>(action: (...args: Args) => Promise<unknown>) {
  const latest = useRef(action);
  useLayoutEffect(() => {
    latest.current = action;
  });
  const [run] = useState(() => {
    let isRunning = false;
    return async (...args: Args): Promise<void> => {
      if (isRunning) return;
      isRunning = true;
      try {
        await latest.current(...args);
      } finally {
        isRunning = false;
      }
    };
  });
  return run;
}
