/*
 * Gives a widget the actions that start and delete subordinate reports and change the element's
 * answer, a list of report ids, along with them. Starting creates the report first, then lists its
 * id, and goes to the report only if that write was kept. The actions read the newest props
 * through a ref, since the component may render again while they wait.
 */
import { useRef } from "react";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { fromHere } from "../../../router/from-here.ts";
import { PromiseState_useState } from "../../ui/promise-state.tsx";
import { UI_showSnackbar } from "../../ui/snackbar.tsx";
import type { AnsweringProps, WidgetServices } from "../widget-contract.ts";
import { Flow_writeAnswer } from "../write-answer.ts";

type Given = Pick<AnsweringProps<"reports">, "deps" | "createAnswer" | "currentValue"> &
  Pick<WidgetServices, "deleteSubtask" | "routeToSubtask"> & {
    createSubtask(): Promise<string>;
  };

/** Starts and deletes the reports that an element lists, each once, however often people tap. */
export function useSubTasks(given: Given) {
  const { deps } = given;
  const latest = useRef(given);
  latest.current = given;
  const creation = PromiseState_useState<void>(deps);
  // Takes a function instead of a finished list, so the change applies to the answer as it stands
  // at the time of writing. No answer yet counts as an empty list.
  const list = (change: (reportIds: string[]) => string[]) =>
    Flow_writeAnswer(latest.current, "reports", change(latest.current.currentValue() ?? []));

  const create = async () => {
    const goOn = fromHere();
    const reportId = await latest.current.createSubtask();
    const isListed = await list((reportIds) => [...reportIds, reportId]);
    if (isListed) goOn(() => latest.current.routeToSubtask(reportId, { isNew: true }));
  };

  return {
    isStarting: creation.isInProgress(),
    async start(): Promise<void> {
      if (creation.isInProgress()) return;
      await creation
        .trigger(create)
        .catch(() =>
          UI_showSnackbar(I18N_pick(deps.language, { enGB: "This could not be started. Please try again." })),
        );
    },
    /** Fails when the report is still there, or still listed. */
    async remove(reportId: string): Promise<void> {
      // Both start together, so neither waits for the other; a rejection of either one rejects
      // `remove`.
      const [isUnlisted] = await Promise.all([
        list((reportIds) => reportIds.filter((id) => id !== reportId)),
        latest.current.deleteSubtask(reportId),
      ]);
      if (!isUnlisted) throw new Error("The deleted sub-task is still listed");
    },
  };
}
