import { useEffect } from "react";
import { tellFailure } from "../../../app-core/ui/tell-failure.ts";
import { useOneRun } from "../../../app-core/use-one-run.ts";
import { err } from "../../../base/log/crash-report.ts";
import { Util_debounce } from "../../../base/util/async.ts";
import { Acti_saveFormTask } from "../../../domain/visits/form-step/save-form-task.ts";
import { useCollectedAnswers } from "../../../domain/visits/forms/collected-answers.ts";
import { Form_isChanged, Form_send } from "../../../domain/visits/forms/form-state.ts";
import { ActivityStore } from "../../../domain/visits/visit-store.ts";
import { Rout_toSelectAction } from "../../../router/routes/activity.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";

/** Keeps the open forms with their step while they are filled in, and however the page is left. */
export function useFormTask(step: ActionType) {
  const collected = useCollectedAnswers();

  const save = async (confirmed: boolean) => {
    await Form_send(() => Acti_saveFormTask(step, confirmed));
    await collected.save();
  };
  const leave = useOneRun((confirmed: boolean) =>
    tellFailure(async () => {
      if (confirmed || Form_isChanged()) await save(confirmed);
      Rout_toSelectAction();
    }),
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: a page shows one step
  useEffect(() => {
    const visitId = ActivityStore.getVisitId();
    const keep = () => {
      if (Form_isChanged() && ActivityStore.getVisitId() === visitId) save(false).catch(err);
    };
    const keepSoon = Util_debounce(500, keep);
    ActivityStore.addChangeListener(keepSoon);
    return () => {
      ActivityStore.removeChangeListener(keepSoon);
      keepSoon.cancel();
      keep();
    };
  }, []);
  return { collected, leave };
}
