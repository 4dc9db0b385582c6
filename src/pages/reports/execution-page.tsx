import { type ReactNode, useContext, useEffect, useRef, useState } from "react";
import { RootContext } from "../../app-core/base-component.tsx";
import { useRecovery } from "../../app-core/flow/camera/use-recovered-capture.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Util_newId } from "../../base/util/new-id.ts";
import { Util_parseDecimal, Util_parseInteger } from "../../base/util/texts.ts";
import { Flow_reportDone } from "../../domain/reports/finish-report.ts";
import { Flow_getReportAnswers } from "../../domain/reports/report-answers.ts";
import { type ExecutionPageReport, isClosed } from "../../domain/reports/shown-report.ts";
import { Flow_sortAnswersNewestFirst } from "../../engine/answers.ts";
import { fromHere } from "../../router/from-here.ts";
import { Rout_replace, Rout_toNotFound } from "../../router/navigate.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Rout_flowExecutionPath, Rout_toFlowExecution } from "../../router/routes/flow.ts";
import { Rout_replaceTodo, Rout_toOpenFlowReport } from "../../router/routes/todo.ts";
import { Rout_setTodoReturn } from "../../router/tab-returns.ts";
import { User_get } from "../../session/user.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { AppCore__page__BottomBar } from "../frame/bottom-bar.tsx";
import type { ExecutionPlace } from "./execution/execution.ts";
import { fetchReport } from "./execution/fetch-report.ts";
import { ExecutionPage } from "./execution/page.tsx";
import { pageServices, type ReportKind } from "./execution/page-services.ts";
import { getScrollPosition } from "./execution/showing.ts";

export { fetchReport };

type Props = ReportKind &
  ExecutionPlace & {
    footer?: ReactNode;
    initialScrollTop?: number | null;
    /** The element for which a capture was made when the system ended the app. */
    elementToRecover?: string;
  };

/** The page on which a report of any kind is filled in. Another report gets a page of its own. */
export function Flow_renderExecutionPage(props: Props) {
  return <OwnPage key={props.reportId} {...props} />;
}

function OwnPage(props: Props) {
  const latest = useRef(props);
  latest.current = props;
  const [services] = useState(() => pageServices(() => latest.current));
  const { sectionId, comingFromSubTask, initialScrollTop, footer } = props;
  const recovery = useRecovery(props.elementToRecover);
  return (
    <ExecutionPage {...{ services, sectionId, comingFromSubTask, initialScrollTop, footer, recovery }} />
  );
}

export function Flow_ExecutionPage({ params, location }: Pick<RoutedPage, "params" | "location">) {
  const reportId = params.reportId!;
  const { sectionId, scrollTop, comingFromSubTask, elementToRecover } = location.query;
  const { operations } = useContext(RootContext);
  const returnHere = () =>
    Rout_toFlowExecution(reportId, {
      scrollTop: scrollTop ? Util_parseInteger(scrollTop) : null,
      sectionId,
      comingFromSubTask,
    });
  const openPage = (id: string, place?: ExecutionPlace) => {
    // The page goes on to the section that lists the sub-task which was left. This replaces the address: the phone's
    // Back would return to the old one, and be led on again.
    if (id === reportId && place?.comingFromSubTask) return Rout_replace(Rout_flowExecutionPath(id, place));
    const isSubTask = id !== reportId && !place?.comingFromSubTask;
    // The address left behind names the sub-task: the phone's Back then leads to its row, as the arrow does.
    if (isSubTask) Rout_replace(Rout_flowExecutionPath(reportId, { sectionId, comingFromSubTask: id }));
    Rout_toFlowExecution(id, place);
  };
  useEffect(() => Rout_setTodoReturn(returnHere));

  return (
    <div className="Flow_ExecutionPage">
      <Flow_renderExecutionPage
        reportId={reportId}
        customer={DS_getData().customer!.id}
        sectionId={sectionId}
        comingFromSubTask={comingFromSubTask}
        initialScrollTop={scrollTop ? Util_parseDecimal(scrollTop) : null}
        elementToRecover={elementToRecover}
        footer={AppCore__page__BottomBar("todo", () => createContinuation(reportId, sectionId))}
        fetchReport={() => fetchUnfinished(reportId)}
        onDone={() => Flow_reportDone(reportId, operations.getBus())}
        routeBack={() => Rout_toOpenFlowReport(reportId)}
        routeToReturnHere={returnHere}
        routeToExecutionPage={openPage}
        pathHere={(query) => Rout_flowExecutionPath(reportId, { sectionId, ...query })}
      />
    </div>
  );
}

/**
 * Reads the report to fill in. People who have finished it themselves, and come back with the phone's Back, see the
 * to-do list, and not the notice that somebody has finished it.
 */
async function fetchUnfinished(reportId: string): Promise<ExecutionPageReport | null> {
  const goOn = fromHere();
  const report = await fetchReport(reportId);
  if (!report) goOn(leaveUnknown);
  if (!report || !isClosed(report)) return report;
  if ((report.progenitorOpenState ?? report.openState) !== "completed") return report;
  const answers = await Flow_getReportAnswers(report.progenitorClientId ?? reportId);
  const completion = Flow_sortAnswersNewestFirst(answers).find(({ type }) => type === "section");
  if (completion?.user !== User_get()!.id) return report;
  goOn(Rout_replaceTodo);
  return null;
}

function leaveUnknown(): void {
  Rout_setTodoReturn(null); // the next tap on To-do would lead here again
  Rout_toNotFound();
}

/** Lets the person come back here after a report that they start in between. */
async function createContinuation(reportId: string, sectionId: string | undefined): Promise<string> {
  const continuationId = Util_newId();
  const scrollTop = getScrollPosition();
  await DB_lookup("flowContinuation").set({ continuationId, reportId, sectionId, scrollTop });
  return continuationId;
}
