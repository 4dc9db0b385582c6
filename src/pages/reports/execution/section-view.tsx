/*
 * Turns the loaded parts of a report into what the person sees. `SectionView` waits for the loads,
 * sums up the answers and has a resolver provide the states of the file URLs, then hands all this
 * to `Loaded`. That shows either the message for a closed report or the body of the section at the
 * execution's place. The code below the waiting reads the loads with `mustGet`, so a load that it
 * needs must be among those waited for.
 */
import { type ReactNode, useCallback } from "react";
import { Flow_FileUrlResolver } from "../../../app-core/flow/file-url-resolver.tsx";
import type { FileUrlStates, Recovery } from "../../../app-core/flow/widget-contract.ts";
import { PromiseState_render } from "../../../app-core/ui/promise-state.tsx";
import { Settling } from "../../../app-core/ui/settling.tsx";
import { Util_compact } from "../../../base/util/collections.ts";
import { type ExecutionPageReport, isClosed } from "../../../domain/reports/shown-report.ts";
import { Flow_answerFileIds } from "../../../engine/answer-files.ts";
import type { FlowElement } from "../../../engine/model.ts";
import type { SectionSummary } from "../../../engine/summary.ts";
import { answerElement } from "./answering.ts";
import { ExecutionPageBody } from "./body.tsx";
import type { Execution } from "./execution.ts";
import { toParentReport } from "./leaving.ts";
import { OpenStateModal } from "./open-state-modal.tsx";
import type { PageServices } from "./page-services.ts";
import { placeOfSubTask, shownSection } from "./sections.ts";
import type { ExecutionState } from "./store.ts";
import { useWidgetServices } from "./use-widget-services.ts";

export type SectionViewProps = {
  execution: Execution;
  services: PageServices;
  state: ExecutionState;
  recovery: Recovery | null;
  onShowPreviewChange: (isShown: boolean) => void;
};

/** The shown section, once everything that its elements need is there. */
export function SectionView(props: SectionViewProps): ReactNode {
  const { execution, services, state } = props;
  const { deps } = services;
  const { report, answers, subject, workflows, uploads, filesMetaData, userProfiles } = state;
  // `allUnits` and `done` are left out on purpose of the wait: neither holds up the section, and
  // `done` is not even triggered before the first tap on Done.
  const loads = [report, answers, subject, workflows, uploads, filesMetaData, userProfiles];
  // The first in the order above wins: with a failed report and answers still loading, the
  // report's state is drawn.
  const missing = loads.find(({ status }) => status !== "resolved");
  if (missing) return PromiseState_render<unknown>(deps, missing, () => null);

  const { store, evaluation } = execution;
  // The type allows a resolved null, but the page draws this view only when it has a report.
  const shown = store.loads.report.mustGet()!;
  const summary = evaluation.summaryOf(shown, store.loads.answers.mustGet());
  // Files are taken from the answers in the summary, not from the store's whole list.
  const current = Object.values(summary.answers);
  return (
    <Flow_FileUrlResolver
      deps={deps}
      // Attached files are listed by name: nobody needs their content.
      fileIds={Flow_answerFileIds(current.filter(({ type }) => type !== "files-select"))}
      uploads={store.loads.uploads.mustGet()}
      readBlob={services.readBlob}
      render={(fileUrlStates) => <Loaded {...props} {...{ report: shown, summary, fileUrlStates }} />}
    />
  );
}

/** The ids of the elements that are about to be brought into view; null when it may be any. */
function ledTo({ store, place }: Execution, { flow }: ExecutionPageReport): string[] | null {
  const { target } = store.getState();
  // A scroll position names no element, so nothing can be said about which ones will come into
  // view.
  if (target && "scrollTop" in target) return null;
  const answers = store.loads.answers.mustGet();
  const subTask = place.comingFromSubTask && placeOfSubTask(flow, answers, place.comingFromSubTask);
  // With target "a1" and a sub-task listed by "b2" this gives both ids. With neither it gives an
  // empty list, which means that no element is led to, whereas null means that it may be any.
  return Util_compact([target?.elementId, subTask ? subTask.elementId : undefined]);
}

type LoadedProps = SectionViewProps & {
  report: ExecutionPageReport;
  summary: SectionSummary;
  fileUrlStates: FileUrlStates;
};

function Loaded(props: LoadedProps) {
  const { execution, services, state, report, summary } = props;
  const { loads } = execution.store;
  const { deps } = services;
  const widgetServices = useWidgetServices(props);
  // The execution stays the same for the life of the page, and so this function does too.
  const onAnswer = useCallback(
    (element: FlowElement, complete: Parameters<typeof answerElement>[2]) =>
      answerElement(execution, element, complete),
    [execution],
  );
  const userProfiles = loads.userProfiles.mustGet();

  // Stays below all hooks: when a report turns closed between two renders, React must still meet
  // the same hooks in the same order.
  if (isClosed(report)) {
    const leave = async () => {
      // A report with a parent leads back to it; one without goes to the page for completed work.
      if (report.parentClientId) toParentReport(services, report);
      else await services.routeToCompletedPage();
    };
    // When the loaded profiles lack the person who completed the report, `completedBy` is
    // undefined and the texts are made without a name.
    return (
      <OpenStateModal
        deps={deps}
        openState={report.openState}
        onBack={leave}
        completedBy={userProfiles.find(({ userId }) => userId === summary.completedBy)}
        reportType={report.type}
      />
    );
  }
  const section = shownSection(report.flow, execution.place.sectionId);
  // Thrown while rendering, so an unknown section id ends in the error boundary around this view
  // instead of showing the root section.
  if (!section) throw new Error("The report has no such section");
  // Details of later edits need both this date and at least one profile; without either, the body
  // gets null.
  const { completionDate } = report;
  return (
    <Settling step={section.id}>
      <ExecutionPageBody
        deps={deps}
        section={section}
        summary={summary}
        answers={loads.answers.mustGet()}
        showValidation={state.showValidation}
        editDetails={
          completionDate && userProfiles.length > 0
            ? { reportCompletedDate: completionDate, userProfiles }
            : null
        }
        leadsTo={ledTo(execution, report)}
        onAnswer={onAnswer}
        services={widgetServices}
      />
    </Settling>
  );
}
