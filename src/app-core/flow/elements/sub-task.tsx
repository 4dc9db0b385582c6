import { notBuilt } from "../../../base/not-built.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { AnsweringProps, WidgetServices } from "../widget-contract.ts";

type Props = Omit<AnsweringProps<"reports">, "label" | "timelineDetails" | "answerValue"> &
  Pick<WidgetServices, "subtaskReports" | "deleteSubtask" | "routeToSubtask"> & {
    elementLabel: string;
    /** Absent, not null: an empty list is the default. */
    answerValue?: string[];
    minReports?: number | null;
    maxReports?: number | null;
    /** A completed report is edited. */
    disableEdit: boolean;
    isWorkflowDeleted: boolean;
    /** Gives the id of the new report. */
    createSubtask(): Promise<string>;
  };

export function AppCore__flow__ElementSubtask(props: Props) {
  notBuilt("AppCore__flow__ElementSubtask")();
  return <MissingWidget {...props} label={props.elementLabel} />;
}
