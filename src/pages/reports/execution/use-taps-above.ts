import { type RefObject, useEffect } from "react";

const mark = "tappedAbove";

/**
 * Marks the page while the last thing that people did was to tap on what lies over it, such as the cross of a photo.
 * "Done" then waits until no second tap can come any more. A section that opens has no mark, and lets nobody wait.
 */
export function useTapsAbove(root: RefObject<HTMLElement | null>, sectionId: string | undefined): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: each section begins anew
  useEffect(() => {
    const { classList } = root.current!;
    const note = ({ type, target }: Event) => {
      const tapped = type === "click" && target instanceof Element ? target : null;
      // The second tap meets the bar around "Done": it must not end the wait before a third.
      if (tapped && !tapped.closest("main")) return;
      classList.toggle(mark, !!tapped?.closest("quelby-modal"));
    };
    const signs = ["click", "keydown", "popstate"]; // Escape and the device's Back close it, too
    for (const sign of signs) addEventListener(sign, note, true);
    return () => {
      for (const sign of signs) removeEventListener(sign, note, true);
      classList.remove(mark);
    };
  }, [root, sectionId]);
}
