/*
 * Shows one flow step of a visit with the page that also fills in reports, and brings its answers
 * into the open report. Writing an answer asks for a delayed copy; Back and Done drop that copy
 * and make one at once, which they wait for before leaving. Whether the visit is still the open
 * one is checked when the page appears and again when the report is fetched.
 */
import { useEffect, useState } from "react";
import { useIsShown } from "../../app-core/ui/use-is-shown.ts";
import { err } from "../../base/log/crash-report.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Util_debounce } from "../../base/util/async.ts";
import { Util_parseInteger } from "../../base/util/texts.ts";
import { Acti_copyFlowAnswersToOpenReport } from "../../domain/visits/copy-flow-answers.ts";
import { fetchStepReport } from "../../domain/visits/flow-step/step-report.ts";
import { Acti_finishTask } from "../../domain/visits/steps.ts";
import { Acti_followOpenVisit } from "../../domain/visits/visit.ts";
import { ActivityStore } from "../../domain/visits/visit-store.ts";
import type { RoutedPage } from "../../router/route.ts";
import {
  Rout_flowActivityPath,
  Rout_toFlowActivity,
  Rout_toSelectAction,
} from "../../router/routes/activity.ts";
import { Flow_renderExecutionPage } from "../reports/execution-page.tsx";
import { leadToVisit } from "./unit-report/leave-empty-page.ts";

/** A step of the open visit that is filled in as a report is. */
export function Acti_FlowExecutionPage({ params, location }: Pick<RoutedPage, "params" | "location">) {
  const visitId = params.reportId!;
  const stepId = Util_parseInteger(params.actionTypeId!);
  const { sectionId, elementToRecover } = location.query;
  // Kept in state so that all renders share one timer; with a new function each time, cancel would
  // miss a copy that an earlier render had asked for.
  const [copySoon] = useState(() =>
    // A failure is logged. Leaving the page copies the answers again, and so does finishing the visit.
    Util_debounce(200, () => copyAnswers(visitId, "afterWriteAnswer").catch(() => {})),
  );
  const isShown = useIsShown();
  // After a visit the phone's Back comes past its steps.
  useEffect(() => {
    // The check may end after the page is gone, and must then not lead the user away from where
    // they are.
    let isLeft = false;
    isOpenVisit(visitId)
      .then((isOpen) => {
        if (!isLeft && !isOpen) leadToVisit();
      })
      .catch(err);
    return () => {
      isLeft = true;
    };
  }, [visitId]);
  const leave = () => {
    if (isShown()) Rout_toSelectAction();
  };
  const copyNow = (reason: string) => {
    // Otherwise the delayed copy could still run after this one.
    copySoon.cancel();
    return copyAnswers(visitId, reason);
  };
  return (
    <Flow_renderExecutionPage
      key={stepId}
      reportId={visitId}
      sectionId={sectionId}
      elementToRecover={elementToRecover}
      customer={DS_getData().customer!.id}
      hasSubTasks={false}
      fetchReport={async () => ((await isOpenVisit(visitId)) ? fetchStepReport(visitId, stepId) : null)}
      afterWriteAnswer={copySoon}
      routeBack={async () => {
        await copyNow("back").catch(() => {}); // see above
        leave();
      }}
      onDone={async () => {
        // A failed copy rejects here, so the step is not finished without its answers and the page
        // stays.
        await copyNow("done");
        await Acti_finishTask(stepId!, visitId);
        leave();
      }}
      routeToReturnHere={() => Rout_toFlowActivity(visitId, stepId!, { sectionId })}
      pathHere={(query) => Rout_flowActivityPath(visitId, stepId!, { sectionId, ...query })}
      routeToExecutionPage={(reportId, place) => Rout_toFlowActivity(reportId, stepId!, place)}
    />
  );
}

/** Another tab may have ended the visit on show, or begun this one. */
async function isOpenVisit(visitId: string): Promise<boolean> {
  // Awaited before the comparison, which would otherwise use the visit this tab last knew.
  await Acti_followOpenVisit();
  return ActivityStore.get().visitId === visitId;
}

async function copyAnswers(visitId: string, reason: string): Promise<void> {
  const logger = createLogger(`Acti_FlowExecutionPage.${reason}`);
  try {
    await Acti_copyFlowAnswersToOpenReport(logger, visitId);
  } catch (error) {
    // Callers still get the failure after it is logged: Back ignores it, while Done stops.
    throw logger.error(error);
  }
}
