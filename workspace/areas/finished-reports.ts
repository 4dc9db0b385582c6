/*
 * Completes a report and carries that into the other tables: its post, its calendar event, the
 * visit to its location and the report that its action came from. The post is written before the
 * report, which stores the post's id. Other helpers here choose the first status of a workflow's
 * reports and put events on a report's post.
 */
import { randomUUID } from "node:crypto";
import type { Post, PostEvent, Report } from "../records.ts";
import type { Workspace } from "../workspace.ts";
import { notify } from "./notifications.ts";

/** Everything that follows when a report of any kind is done. */
export function finishReport(workspace: Workspace, report: Report, sentPost?: Partial<Post>): void {
  // In the post below later parts win: what the app sent replaces what is built here, and the
  // report's identity replaces both. So the app can set a title, but can't tie the post to another
  // report.
  const { reports, posts, calendarEvents, scheduledInstances } = workspace.tables;
  // The answer to an action that asks for no workflow stands on the action's page, not on a timeline.
  const post =
    report.workflow === undefined
      ? undefined
      : posts.put({ ...reportPost(workspace, report), ...sentPost, ...identity(report) });
  reports.put({ ...report, state: "completed", post: post?.id });
  calendarEvents.change(report.event, { complete: true });
  if (report.location !== undefined) recordVisit(workspace, report, report.location);

  const action = scheduledInstances.get(report.scheduledInstance);
  if (action?.origin) {
    const event = { type: "actionCompleted", actionInstance: action.id } as const;
    // The event belongs to the report that the action came from, not to the one just finished.
    // Without a post there is no event and no id, and so nothing that a notification could point
    // to.
    const id = addReportEvent(workspace, action.origin.report, { ...event, user: report.author });
    // People aren't told of actions that they completed themselves.
    if (action.createdBy !== report.author && id) {
      notify(workspace, action.createdBy, "CompletedActionYouCreated", { event: id });
    }
  }
}

export function defaultStatus(workspace: Workspace, workflow: number | undefined): number | undefined {
  const isDefault = (status: { workflowId: number; isDefault: boolean }) =>
    status.workflowId === workflow && status.isDefault;
  // Without a workflow no status matches, and the result is `undefined`.
  return workspace.tables.reportStatuses.find(isDefault)?.id;
}

/** Tells of a report on its post, which also renews the report's counts in the done lists. */
export function addReportEvent(
  workspace: Workspace,
  reportId: number,
  event: Omit<PostEvent, "id" | "post" | "at">,
): number | undefined {
  const { reports, postEvents } = workspace.tables;
  // Done even when the report has no post and the event is dropped.
  const report = reports.change(reportId, {});
  if (!report?.post) return undefined;
  const id = postEvents.nextId();
  postEvents.put({ ...event, id, post: report.post, at: new Date().toISOString() });
  return id;
}

/** What the server adds to the post that the app sent along. */
const identity = (report: Report) => ({
  report: report.id,
  reportClientId: report.clientId,
  reportStatus: report.status,
  reportWorkflowId: report.workflow,
});

function reportPost(workspace: Workspace, report: Report): Post {
  const { subjectUnitId: unit, location, workflow, procedure, author } = report;
  const endDate = report.endDate ?? report.startDate;
  // A report that already has a post keeps its id, so that finishing it again doesn't make up a
  // new one.
  return {
    id: report.post ?? randomUUID(),
    unit,
    location,
    workflow,
    procedure,
    createdAt: endDate,
    createdBy: author,
    lastModifiedAt: endDate,
    lastModifiedBy: author,
    lastModifiedType: "created",
    isDeleted: false,
    contentType: "report",
    reportTitle: report.title,
    reportActivities: report.answers?.length ?? 0,
    reportWorkflowName: workspace.tables.workflows.get(workflow)?.name,
  };
}

function recordVisit(workspace: Workspace, report: Report, location: number): void {
  const { people, workflows, timelineEvents, focusLists } = workspace.tables;
  timelineEvents.put({
    id: timelineEvents.nextId(),
    location,
    date: report.endDate ?? report.startDate,
    type: "report",
    item: { report: report.id, name: workflows.get(report.workflow)?.name },
    author: { name: people.get(report.author)?.name ?? "" },
  });
  for (const list of focusLists.all()) {
    const entry = list.locations.find((one) => one.id === location);
    // Lists without this location stay untouched, and so don't count as changed.
    if (!entry) continue;
    const reports = [...entry.reports, { id: report.id }];
    // Builds new arrays in which only the matching entry is swapped. An entry with report 4 that
    // gets report 9 ends with both, in this order.
    const locations = list.locations.map((one) => (one === entry ? { ...entry, reports } : one));
    focusLists.change(list.id, { locations });
  }
}
