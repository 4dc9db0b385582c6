import { useEffect, useState } from "react";
import { tellFailure } from "../../../app-core/ui/tell-failure.ts";
import { useOneRun } from "../../../app-core/use-one-run.ts";
import { err } from "../../../base/log/crash-report.ts";
import { Util_debounce } from "../../../base/util/async.ts";
import { Acti_saveFormTask } from "../../../domain/visits/form-step/save-form-task.ts";
import { useCollectedAnswers } from "../../../domain/visits/forms/collected-answers.ts";
import { Acti_changeStep } from "../../../domain/visits/steps.ts";
import { ActivityStore } from "../../../domain/visits/visit-store.ts";
import { Rout_toSelectAction } from "../../../router/routes/activity.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";

/** Keeps the open forms with their step while they are filled in, and however the page is left. */
export function useFormTask(step: ActionType) {
  const collected = useCollectedAnswers();
  const [task] = useState({ isSaved: false });

  const save = async (confirmed: boolean) => {
    await Acti_saveFormTask(step, confirmed);
    await collected.save();
    task.isSaved = true;
  };
  const leave = useOneRun((confirmed: boolean) =>
    tellFailure(async () => {
      await save(confirmed);
      Rout_toSelectAction();
    }),
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: a page shows one step
  useEffect(() => {
    const visitId = ActivityStore.getVisitId();
    let stored = ActivityStore.getForm()?.forms;
    const store = () => Acti_changeStep(step.id, { form: stored }, visitId).catch(err);
    const storeSoon = Util_debounce(500, store);
    const follow = () => {
      const forms = ActivityStore.getForm()?.forms;
      if (forms === stored) return;
      stored = forms;
      storeSoon();
    };
    ActivityStore.addChangeListener(follow);
    return () => {
      ActivityStore.removeChangeListener(follow);
      storeSoon.cancel();
      if (!task.isSaved && visitId && ActivityStore.getVisitId() === visitId) save(false).catch(err);
    };
  }, []);
  return { collected, leave };
}
