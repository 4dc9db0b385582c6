import { useLayoutEffect, useRef, useState } from "react";

/** The action, deaf to further taps while it runs. It is the same function with each drawing. */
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
