import { useLayoutEffect, useRef } from "react";
import type { Execution } from "./execution.ts";
import { placeOfSubTask } from "./sections.ts";
import { show, showSection } from "./showing.ts";
import type { Target } from "./store.ts";

/** Brings the target into view, and after a change of section the row of what was left. */
export function useShowing({ place, store }: Execution, target: Target | null): void {
  const { sectionId, comingFromSubTask } = place;
  const shownId = useRef(sectionId);
  useLayoutEffect(() => {
    const previousId = shownId.current;
    if (previousId === sectionId) return;
    shownId.current = sectionId;
    if (!comingFromSubTask) return showSection(previousId);
    const flow = store.loads.report.maybeGet()?.flow;
    const found = flow && placeOfSubTask(flow, store.loads.answers.maybeGet() ?? [], comingFromSubTask);
    if (found) show({ elementId: found.elementId });
  }, [sectionId, comingFromSubTask, store]);
  useLayoutEffect(() => {
    if (target) show(target);
  }, [target]);
}
