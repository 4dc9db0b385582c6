import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { UI_LongList } from "../../../app-core/ui/long-list.tsx";
import type { FullFlowReport } from "../../../domain/reports/report-records.ts";
import type { ScheduledInstanceView } from "../../../domain/todo/scheduled-instances.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_slug } from "../../../i18n/translate.ts";
import { Rout_toAction } from "../../../router/routes/action.ts";
import {
  Rout_toCurrentReport,
  Rout_toOpenFlowReport,
  Rout_toScheduledInstance,
} from "../../../router/routes/todo.ts";
import { User_get } from "../../../session/user.ts";
import type { OpenReport } from "../../../storage/rows/open-report.ts";
import { Todo_Placeholder } from "../placeholder.tsx";
import { Todo_CurrentItem } from "../rows/current-item.tsx";
import { type DueItem, Todo_ScheduledItem } from "../rows/scheduled-item.tsx";
import { Todo_UpcomingItem } from "../rows/upcoming-item.tsx";
import type { Lists } from "./lists.ts";
import { Row } from "./row.tsx";
import { Todo_itemIconType, Todo_itemKey, Todo_scheduleTitle, Todo_teamName } from "./row-values.ts";

type Props = Pick<Lists, "inProgress" | "due"> & { deps: CommonDeps };

/** What was begun, then what is to be done, the most urgent first. */
export function TodoTab({ deps, inProgress: { visit, reports }, due }: Props) {
  const { overdue, available, upcoming } = due;
  // Upcoming work counts here too, so a page with nothing else shows that section and not the
  // placeholder. The visit is tested apart, as it is one record or undefined and not a list.
  const isEmpty = [reports, overdue, available, upcoming].every(({ length }) => length === 0);
  if (!visit && isEmpty) return <Todo_Placeholder />;

  // Works in two steps: the call with a view returns the function that the list calls later to
  // draw the row.
  const drawScheduled = (view: ScheduledInstanceView, isOverdue: boolean) => () => (
    <Row key={Todo_itemKey(view)} deps={deps} item={view} isOverdue={isOverdue}>
      <ScheduledRow deps={deps} view={view} />
    </Row>
  );
  const drawVisit = (visit: OpenReport) => () => (
    <Row key={visit.clientId} deps={deps} item={visit}>
      <VisitRow deps={deps} visit={visit} />
    </Row>
  );
  const drawReport = (report: FullFlowReport) => () => (
    <Row key={report.id} deps={deps} item={report}>
      <ReportRow deps={deps} report={report} />
    </Row>
  );
  // The order here is the order on the page. With a visit, two reports, one overdue item and three
  // available ones there are seven rows; upcoming work is not among them, as it goes in through
  // the after prop.
  const rows = [
    ...(visit ? [drawVisit(visit)] : []),
    ...reports.map(drawReport),
    ...overdue.map((view) => drawScheduled(view, true)),
    ...available.map((view) => drawScheduled(view, false)),
  ];
  return (
    <div className="Todo_ToDoPage_lists">
      <UI_LongList rows={rows} after={upcoming.length > 0 && <Upcoming deps={deps} upcoming={upcoming} />} />
    </div>
  );
}

function Upcoming({ deps, upcoming }: { deps: CommonDeps; upcoming: ScheduledInstanceView[] }) {
  return (
    <section className="Todo_ToDoPage_upcoming">
      <h2>{I18N_pickCurrent({ enGB: "UPCOMING" })}</h2>
      <UI_LongList
        rows={upcoming.map((view) => () => (
          <Row key={Todo_itemKey(view)} deps={deps} item={view}>
            <UpcomingRow view={view} />
          </Row>
        ))}
      />
    </section>
  );
}

/**
 * The due date of a visit is a record that holds its time in value, so a Date is made from it
 * here, while ReportRow passes on the one it is given.
 */
function VisitRow({ deps, visit }: { deps: CommonDeps; visit: OpenReport }) {
  const { dueDate, workflow, procedure, origin } = visit;
  return (
    <Todo_CurrentItem
      deps={deps}
      onClick={Rout_toCurrentReport}
      date={dueDate ? new Date(dueDate.value) : undefined}
      workflowName={I18N_slug(workflow.name)}
      procedureName={I18N_slug(procedure?.name)}
      icon={Todo_itemIconType(visit)}
      originReportId={origin}
    />
  );
}

function ReportRow({ deps, report }: { deps: CommonDeps; report: FullFlowReport }) {
  const { id, scheduledInstance, workflow, procedure, title, subjectUnit, origin } = report;
  return (
    <Todo_CurrentItem
      deps={deps}
      onClick={() => Rout_toOpenFlowReport(id)}
      date={scheduledInstance?.dueDate}
      workflowName={workflow.name}
      reportTitle={title}
      procedureName={procedure.name}
      unitSubjectName={subjectUnit ? subjectUnit.name : undefined}
      icon={Todo_itemIconType(report)}
      originReportId={origin}
    />
  );
}

function dueItem(view: ScheduledInstanceView): DueItem & { date: Date } {
  return {
    date: view.dueDate,
    title: Todo_scheduleTitle(view),
    icon: Todo_itemIconType(view),
    procedureName: I18N_slug(view.procedure?.name),
    subjectUnitId: view.subjectUnitId,
    remainingOccurrences: view.remainingOccurences,
    teamName: Todo_teamName(view, User_get()),
  };
}

function ScheduledRow({ deps, view }: { deps: CommonDeps; view: ScheduledInstanceView }) {
  return (
    <Todo_ScheduledItem
      {...dueItem(view)}
      deps={deps}
      originReportId={view.origin?.report}
      onClick={() => openScheduled(view)}
    />
  );
}

function UpcomingRow({ view }: { view: ScheduledInstanceView }) {
  return <Todo_UpcomingItem {...dueItem(view)} />;
}

function openScheduled({ id, origin, oncePer, teams }: ScheduledInstanceView): void {
  if (origin) Rout_toAction(id);
  else Rout_toScheduledInstance(id, oncePer === "oncePerTeam" ? teams[0]!.id : null);
}
