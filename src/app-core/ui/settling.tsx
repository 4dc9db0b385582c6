import { type ReactNode, useEffect, useState } from "react";

/** Longer than between the taps of a double tap, and shorter than anybody takes to read what is new. */
export const pause = 350;

let lastTap = Number.NEGATIVE_INFINITY;

globalThis.window?.addEventListener("pointerdown", noteTap, { capture: true, passive: true });

function noteTap(): void {
  lastTap = performance.now();
}

type Props = {
  step?: string | number;
  /** The moment begins with the last tap: for what people know without reading it, also where it was long in coming. */
  sinceTap?: boolean;
  children: ReactNode;
};

/** What has just come up takes no taps for a moment: the second of two taps was not meant for it. */
export function Settling({ step = "", sinceTap, children }: Props) {
  const [settled, setSettled] = useState<typeof step>();
  useEffect(() => {
    const wait = sinceTap ? Math.max(0, lastTap + pause - performance.now()) : pause;
    const timer = setTimeout(() => setSettled(step), wait);
    return () => clearTimeout(timer);
  }, [step, sinceTap]);
  return (
    <div style={{ display: "contents", pointerEvents: settled === step ? undefined : "none" }}>
      {children}
    </div>
  );
}
