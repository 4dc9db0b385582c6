import { useEffect } from "react";
import { Plat_captureAddress } from "../../photo/camera/get-media.ts";
import type { Recovery } from "../widget-contract.ts";

/** Captures that an element has taken over. It may come back onto the screen before it has kept the file. */
const taken = new Set<unknown>();

/** Hands the element the capture that it had asked for when the system ended the app, once. */
export function useRecoveredCapture(
  elementId: string,
  recovery: Recovery | null,
  keep: (address: string) => Promise<boolean>,
): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each capture
  useEffect(() => {
    if (recovery?.elementId !== elementId || taken.has(recovery.value)) return;
    const address = Plat_captureAddress(recovery.value);
    if (typeof address !== "string") return;
    taken.add(recovery.value);
    void keep(address).then((isKept) => {
      if (isKept) recovery.clear();
      else taken.delete(recovery.value);
    });
  }, [recovery, elementId]);
}
