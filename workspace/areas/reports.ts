/*
 * Stores reports that arrive already filled in, and reads, lists, deletes or changes the status of
 * stored ones. Both ways of adding build a completed report and leave the rest to finishReport;
 * the client id tells them whether the same report came before. A report that is read is joined
 * with the actions raised from it and with names and addresses for what its answers refer to.
 */
import type { Report, ScheduledInstance } from "../records.ts";
import { existing } from "../refusal.ts";
import type { Workspace } from "../workspace.ts";
import type { Area } from "./area.ts";
import { fileAddress } from "./file-address.ts";
import { addReportEvent, defaultStatus, finishReport } from "./finished-reports.ts";
import { notify } from "./notifications.ts";
import { findReport } from "./report-tree.ts";
import { actionsFrom } from "./todo.ts";

export const reports = {
  "v2.reports.add": ({ workspace, person, body }) => {
    const { reports, calendarEvents, scheduledInstances } = workspace.tables;
    // The client picks the client id and the server picks the id. A report with this client id
    // counts as known whatever its state, so nothing of the repeated request is stored.
    const known = findReport(workspace, body.clientId);
    if (known) return { id: known.id }; // sent again after a lost answer
    const workflow = body.reportedActionList.actionList;
    const id = reports.nextId();
    // The procedure comes from the post if that names one, otherwise from the campaign of the
    // calendar event. The origin is the report that the scheduled action was raised from, which
    // links the two reports.
    const report: Report = {
      id,
      clientId: body.clientId,
      state: "completed",
      author: person.id,
      startDate: body.startDate,
      endDate: body.endDate,
      title: body.title ?? undefined,
      workflow,
      workflowVersion: body.workflowVersion,
      procedure: body.post?.procedure ?? calendarEvents.get(body.event)?.campaign,
      status: defaultStatus(workspace, workflow),
      location: body.location,
      subjectUnitId: body.subjectUnitId,
      scheduledInstance: body.scheduledInstance,
      origin: scheduledInstances.get(body.scheduledInstance)?.origin?.report,
      teamDoneFor: body.teamDoneFor,
      event: body.event,
      answers: body.answers,
    };
    finishReport(workspace, report, body.post);
    return { id };
  },

  // Records an action as done through a report without workflow, title or post. Procedure, subject
  // unit and origin are copied from the action; if the action is not found they stay undefined and
  // the report is finished all the same.
  confirmAction: ({ workspace, person, body }) => {
    if (findReport(workspace, body.clientId)) return;
    const action = workspace.tables.scheduledInstances.get(body.scheduledInstance);
    finishReport(workspace, {
      id: workspace.tables.reports.nextId(),
      clientId: body.clientId,
      state: "completed",
      author: person.id,
      startDate: body.startDate,
      endDate: body.endDate,
      procedure: action?.procedure,
      subjectUnitId: action?.subjectUnitId,
      scheduledInstance: body.scheduledInstance,
      origin: action?.origin?.report,
      teamDoneFor: body.teamDoneFor,
      answers: body.answers ?? [],
    });
  },

  "v2.reports.get": ({ workspace, body }) => {
    const report = workspace.tables.reports.get(body.id);
    if (!report) return undefined; // the app shows that there is no such page
    const { id, clientId, workflow, author, endDate, answers, subjectUnitId } = report;
    const actions = actionsFrom(workspace, id).map((action) => toAction(workspace, action));
    // The answers hold just client ids of reports and ids of files. The two maps built from them
    // give a name for each report that is found and an address for each file.
    const values = (answers ?? []).map((answer) => answer.value);
    const details = { reportDetails: namedReports(workspace, values), photoUrls: namedFiles(values) };
    return { id, clientId, workflow, author, endDate, answers, actions, subjectUnitId, ...details };
  },

  "v2.reports.editStatus": ({ workspace, person, body }) => {
    const { reports, reportStatuses, posts } = workspace.tables;
    // Both lookups come before the first write, so an unknown report or status is refused with
    // nothing half changed.
    const report = existing(reports.get(body.id), "report");
    const status = existing(reportStatuses.get(body.status), "report status");
    reports.change(report.id, { status: status.id });
    // The post carries its own copy of the status, which has to change along with the report.
    posts.change(report.post, { reportStatus: status.id });
    const fromName = reportStatuses.get(report.status)?.name;
    const change = { type: "reportStatusChanged", fromName, toName: status.name } as const;
    const event = addReportEvent(workspace, report.id, { ...change, user: person.id });
    // Authors are not notified of their own change, nor is anybody when no event came back to
    // point to.
    if (event && report.author !== person.id) {
      notify(workspace, report.author, "ChangedStatusOfYourReport", { event });
    }
  },

  getReportTitle: ({ workspace, params }) => {
    const { title, workflow } = existing(workspace.tables.reports.get(Number(params.id)), "report");
    const workflowName = workspace.tables.workflows.get(workflow)?.name;
    // An undefined field would vanish from the JSON, so null keeps both keys in the answer.
    return { title: title ?? null, workflowName: workflowName ?? null };
  },

  // Goes by the report's own state: a completed sub-task is not listed, even while the report
  // above it is open and it could still change.
  getUnfinalizedReports: ({ workspace }) =>
    workspace.tables.reports.all().filter((report) => report.state === "open"),

  removeReport: ({ workspace, params }) => {
    workspace.tables.reports.delete(Number(params.id));
  },
} satisfies Area;

/** An action as the report that it was raised from lists it. */
function toAction(workspace: Workspace, instance: ScheduledInstance) {
  const { id, schedule, createdBy, users, teams, workflow, procedure, description, dueDate } = instance;
  // One action can have several completions, one for each completed report that names it; reports
  // that are open or cancelled do not count. Without an end date, the start date stands for the
  // time it was done.
  const completions = workspace.tables.reports
    .all()
    .filter((report) => report.scheduledInstance === id && report.state === "completed")
    .map((report) => ({
      id: report.id,
      doneAt: report.endDate ?? report.startDate,
      author: report.author,
      workflow: report.workflow,
      answers: report.answers,
    }));
  const assigned = { users, teams, workflow, procedure, description, dueDate };
  return { actionId: id, schedule, createdBy, ...assigned, reports: completions };
}

/**
 * The shape of the value depends on the type: "reports" holds a list of client ids, "photos" a
 * list of file ids, and "extensible-files" a list of objects with up to three file ids each.
 */
type AnswerValue = { type: string; value: any };

/**
 * Maps client ids to what is needed to show and open the reports. An id that matches no report is
 * left out, and one that occurs in several answers gives a single entry. A report's own title wins
 * over the name of its workflow.
 */
function namedReports(workspace: Workspace, values: AnswerValue[]) {
  const ids: string[] = values.flatMap(({ type, value }) => (type === "reports" ? value : []));
  const details = ids.flatMap((clientId) => {
    const report = findReport(workspace, clientId);
    if (!report) return [];
    const { subjectUnitId, post, title, workflow } = report;
    const name = title ?? workspace.tables.workflows.get(workflow)?.name;
    return [[clientId, { unitSubjectId: subjectUnitId, postId: post, title: name }]];
  });
  return Object.fromEntries(details);
}

/**
 * Maps file ids to addresses. An item with photo "p1", video "v1" and no annotation adds "p1" and
 * "v1"; the missing part is filtered out.
 */
function namedFiles(values: AnswerValue[]): Record<string, string> {
  const ids: string[] = values.flatMap(({ type, value }) => {
    if (type === "photos") return value;
    if (type !== "extensible-files") return [];
    return value.flatMap((item: any) => [item.photo, item.annotation, item.video].filter(Boolean));
  });
  return Object.fromEntries(ids.map((id) => [id, fileAddress(id)]));
}
