import { useState } from "react";

/** For a button: over a slow network it shows that the tap counts, until the action has ended. */
export function useBusy(action: () => Promise<unknown>) {
  const [isBusy, setIsBusy] = useState(false);
  const onClick = async () => {
    setIsBusy(true);
    try {
      await action();
    } finally {
      setIsBusy(false);
    }
  };
  return { onClick, "aria-busy": isBusy };
}
