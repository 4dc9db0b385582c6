import { type ReactNode, useEffect, useState } from "react";

/** Longer than between the taps of a double tap, and shorter than anybody takes to read what is new. */
const pause = 350;

/** What has just come up takes no taps for a moment: the second of two taps was not meant for it. */
export function Settling({ step = "", children }: { step?: string | number; children: ReactNode }) {
  const [settled, setSettled] = useState<typeof step>();
  useEffect(() => {
    const timer = setTimeout(() => setSettled(step), pause);
    return () => clearTimeout(timer);
  }, [step]);
  return (
    <div style={{ display: "contents", pointerEvents: settled === step ? undefined : "none" }}>
      {children}
    </div>
  );
}
