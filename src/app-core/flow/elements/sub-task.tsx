/*
 * Draws a question that is answered with whole reports: a hint, a button that starts another
 * report, and a tile for each one already in the answer. The answer is a list of report ids, and
 * what a tile shows is looked up by id in subtaskReports. Starting and removing both go through
 * the object from useSubTasks, and a removal first passes through askToDeleteReport.
 */
import { askToDeleteReport } from "../../report/ask-to-delete-report.ts";
import { FramedElement, labelDomId } from "../element-names.ts";
import { AppCore__flow__ExecutionElement } from "../execution-element.tsx";
import { AppCore__flow__ExecutionLabel } from "../execution-label.tsx";
import { Flow_subtaskHint } from "../sub-task/hint.ts";
import { Flow_SubtaskReportTile } from "../sub-task/tile.tsx";
import { useSubTasks } from "../sub-task/use-sub-tasks.ts";
import { Flow_ValidationMessages } from "../validation-messages.tsx";
import type { AnsweringProps, WidgetServices } from "../widget-contract.ts";
import "../sub-task/sub-task.css";

/**
 * answerValue is left out here because it is declared again below as an optional list of report
 * ids.
 */
type Props = Omit<AnsweringProps<"reports">, "label" | "timelineDetails" | "answerValue"> &
  Pick<WidgetServices, "subtaskReports" | "deleteSubtask" | "routeToSubtask"> & {
    elementLabel: string;
    /** Absent, not null: an empty list is the default. */
    answerValue?: string[];
    minReports?: number | null;
    maxReports?: number | null;
    /** While a completed report is edited. */
    disableEdit: boolean;
    isWorkflowDeleted: boolean;
    /** Gives the id of the new report. */
    createSubtask(): Promise<string>;
  };

export function AppCore__flow__ElementSubtask(props: Props) {
  const { deps, elementId, elementLabel, required, validationMessages, answerValue = [] } = props;
  const { minReports, maxReports, disableEdit, isWorkflowDeleted, subtaskReports, routeToSubtask } = props;
  const subTasks = useSubTasks(props);
  // A limit of null, undefined or 0 counts as no limit. With a limit of 2, the second report
  // disables the button.
  const isFull = !!maxReports && answerValue.length >= maxReports;
  // The button carries the id that the frame's aria-labelledby points to, so it names the whole
  // group. While a report is being started a spinner replaces its text, and aria-label keeps the
  // name.
  return (
    <AppCore__flow__ExecutionElement {...{ deps, elementId, validationMessages }}>
      {/* Without the element's id, so that the hint does not name the element: the button does. */}
      <FramedElement value={null}>
        <AppCore__flow__ExecutionLabel
          required={required}
          label={Flow_subtaskHint(minReports, maxReports, required, deps.language)}
        />
      </FramedElement>
      <button
        type="button"
        id={labelDomId(elementId)}
        className="AppCore__flow__ElementSubtask__button"
        disabled={disableEdit || subTasks.isStarting || isFull || isWorkflowDeleted}
        aria-label={elementLabel}
        onClick={subTasks.start}
      >
        {subTasks.isStarting ? <quelby-spinner /> : elementLabel}
      </button>
      {answerValue.map((reportId) => (
        <Flow_SubtaskReportTile
          key={reportId}
          deps={deps}
          subtaskReport={subtaskReports.get(reportId)}
          onClick={routeToSubtask}
          onDelete={(id) => askToDeleteReport(() => subTasks.remove(id))}
        />
      ))}
      <Flow_ValidationMessages validationMessages={validationMessages} />
    </AppCore__flow__ExecutionElement>
  );
}
