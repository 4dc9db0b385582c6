import { startTransition, useEffect, useState } from "react";
import { AppCore_waitForIdle } from "../../../app-core/ui/waits.ts";
import type { FlowElement } from "../../../engine/model.ts";

/** So many elements fill a tall screen. */
const screenful = 12;
const portion = 25;

/**
 * How many of a section's elements to draw: as many as come into view at once, the others while nobody waits. Those
 * that the page leads to are there from the start; null stands for any.
 */
export function useGradualDrawing(
  sectionId: string,
  elements: readonly FlowElement[],
  leadsTo: readonly string[] | null,
): number {
  const [drawn, draw] = useState({ sectionId, count: 0 });
  const isEntered = drawn.sectionId !== sectionId;
  const needed = [...(leadsTo ?? []), drawn.sectionId]; // who leaves a nested section comes back to its row
  const lastNeeded = leadsTo ? elements.findLastIndex(({ id }) => needed.includes(id)) : elements.length;
  const count = Math.max(isEntered ? 0 : drawn.count, lastNeeded + 1 + screenful);
  if (isEntered || count > drawn.count) draw({ sectionId, count });

  useEffect(() => {
    if (count >= elements.length) return;
    let isHere = true;
    void AppCore_waitForIdle().then(() => {
      if (isHere) startTransition(() => draw({ sectionId, count: count + portion }));
    });
    return () => {
      isHere = false;
    };
  }, [sectionId, count, elements.length]);
  return count;
}
