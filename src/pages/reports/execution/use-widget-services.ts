import { useCallback, useMemo, useRef } from "react";
import type { FileUrlStates, WidgetServices } from "../../../app-core/flow/widget-contract.ts";
import { Util_shallowEqual } from "../../../base/util/equality.ts";
import type { ExecutionPageReport } from "../../../domain/reports/shown-report.ts";
import { newestAnswers } from "../../../engine/answers.ts";
import type { SubTaskElement } from "../../../engine/model.ts";
import type { Execution } from "./execution.ts";
import { loadUnits } from "./loading.ts";
import type { PageServices } from "./page-services.ts";
import type { SectionViewProps } from "./section-view.tsx";
import { getScrollPosition } from "./showing.ts";
import { startSubTask } from "./subject.ts";

type Given = SectionViewProps & { report: ExecutionPageReport; fileUrlStates: FileUrlStates };

/** What the page does for its widgets. The record stays the same until something in it has changed. */
export function useWidgetServices(given: Given): WidgetServices {
  const { execution, services, state, report, fileUrlStates, recovery, onShowPreviewChange } = given;
  const { loads } = execution.store;
  const actions = useMemo(() => widgetActions(execution, services), [execution, services]);
  const workflows = loads.workflows.mustGet();
  const isWorkflowDeleted = useCallback(
    (workflowId: number) => {
      const workflow = workflows.find(({ id }) => id === workflowId);
      return !workflow || !!workflow.isDeleted; // one that is not on the device cannot be started either
    },
    [workflows],
  );
  return useUnchanged({
    ...actions,
    uploads: loads.uploads.mustGet(),
    filesMetaDataMap: loads.filesMetaData.mustGet(),
    allUnitsState: state.allUnits,
    reportStartDate: report.startDate,
    flowUnitIds: report.flowUnitIds,
    subtaskReports: report.subtaskReports,
    isWorkflowDeleted,
    fileUrlStates,
    recovery,
    onShowPreviewChange,
  });
}

function widgetActions(execution: Execution, services: PageServices) {
  const { writes, unwritten, openQuestions } = execution;
  const { routeToExecutionPage, reportId } = services;
  return {
    ...services,
    unwritten,
    askBeforeDone: (elementId: string, ask: () => boolean) => void openQuestions.set(elementId, ask),
    currentAnswer: (elementId: string) =>
      newestAnswers(execution.store.loads.answers.mustGet()).get(elementId) ?? null,
    saveBlob: (blob: Blob) => writes.track(services.saveBlob(blob)),
    saveFile: (fileId: string, devicePath: string) => writes.track(services.saveFile(fileId, devicePath)),
    selectFile: (extensions: readonly string[]) =>
      services.selectFile(extensions, (work) => writes.track(work)),
    savePathForRecovery: (elementId: string) => services.savePathForRecovery(elementId, getScrollPosition()),
    routeToSection: (sectionId: string) => routeToExecutionPage(reportId, { sectionId }),
    routeToSubtask: (subTaskId: string, { isNew = false } = {}) => {
      // Done may still wait for it: that this could not be completed would be read of the new sub-task.
      if (isNew) execution.giveUpDone = null;
      routeToExecutionPage(subTaskId);
    },
    needUnits: () => loadUnits(execution),
    createSubtask: (element: SubTaskElement) => writes.track(startSubTask(execution, element)),
  };
}

function useUnchanged<Value extends object>(value: Value): Value {
  const kept = useRef(value);
  if (!Util_shallowEqual(kept.current, value)) kept.current = value;
  return kept.current;
}
