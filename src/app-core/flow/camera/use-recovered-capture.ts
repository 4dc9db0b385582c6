import { useEffect, useMemo, useSyncExternalStore } from "react";
import {
  Plat_clearPendingResult,
  Plat_followPendingResult,
  Plat_takePendingResult,
} from "../../../base/device/recovery.ts";
import { Plat_captureAddress } from "../../photo/camera/get-media.ts";
import type { Recovery } from "../widget-contract.ts";

/** The capture during which the system ended the app, until its element has taken it. It may come at any time. */
export function useRecovery(elementId: string | undefined): Recovery | null {
  const value = useSyncExternalStore(Plat_followPendingResult, Plat_takePendingResult);
  return useMemo(
    () => (elementId && value ? { elementId, value, clear: Plat_clearPendingResult } : null),
    [elementId, value],
  );
}

/** Captures that are taken over already: the element may come back onto the screen before the file is kept. */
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
    if (!address) return;
    taken.add(recovery.value);
    void keep(address).then((isKept) => {
      if (isKept) recovery.clear();
      else taken.delete(recovery.value);
    });
  }, [recovery, elementId]);
}
