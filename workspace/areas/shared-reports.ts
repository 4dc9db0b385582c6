/*
 * Keeps a report from its start to its end while collaborators add to it. The report is a row in
 * one table and its answers are rows in another, tied to it by client id; finalizing gathers them,
 * derives title, step count and labels, and passes the result to finishReport. Streaming,
 * finalizing and adding collaborators first go through openReport, which refuses reports that are
 * done, cancelled or not shared with the person. Both who may work on a report and whether it is
 * done depend on the reports above it.
 */
import type { OngoingReportStart } from "../../src/api/wire.ts";
import type { Report, StreamedAnswer } from "../records.ts";
import { existing, Refusal, reportRefusals } from "../refusal.ts";
import type { Sent } from "../sent.ts";
import type { Workspace } from "../workspace.ts";
import type { Area, Call } from "./area.ts";
import { defaultStatus, finishReport } from "./finished-reports.ts";
import { countAnsweredSteps, labelAnswers, newestAnswer, titleFrom } from "./labelled-answers.ts";
import { collaboratorsOf, findReport, isFinal, subTasksOf } from "./report-tree.ts";
import { momentOf } from "./syncing.ts";
import { toInstance } from "./todo.ts";
import { versionKey } from "./workflows.ts";

/** Reports that several people fill in at the same time. */
export const sharedReports = {
  startReport: ({ workspace, person, body: { ongoingReport } }) => {
    // A start that is sent again gets the id of the first one and changes nothing.
    const known = findReport(workspace, ongoingReport.clientId);
    if (known) return { ongoingReportId: known.id };
    const { clientId, startDate, workflow, procedure, subjectUnitId, location, teamDoneFor } = ongoingReport;
    const id = workspace.tables.reports.nextId();
    const parent = findReport(workspace, ongoingReport.parentClientId);
    // The whole request is kept in "started", because the link to the parent, the post and the
    // details for people who join are read from it later. The id in "post" is what lets a post
    // sync hold the post back while the report is open.
    workspace.tables.reports.put({
      id,
      clientId,
      state: parent?.state === "cancelled" ? "cancelled" : "open",
      author: person.id,
      startDate,
      workflow: workflow?.id,
      workflowVersion: workflow?.version,
      procedure,
      status: ongoingReport.reportStatusId ?? defaultStatus(workspace, workflow?.id),
      location: location ?? undefined,
      subjectUnitId: subjectUnitId ?? undefined,
      scheduledInstance: ongoingReport.scheduledInstance ?? undefined,
      origin: ongoingReport.origin ?? undefined,
      teamDoneFor: teamDoneFor ?? undefined,
      post: ongoingReport.post?.id,
      answers: [],
      started: ongoingReport,
      collaborators: [person.id],
    });
    return { ongoingReportId: id };
  },

  streamAnswers: (call) => {
    const report = openReport(call, call.body.clientId);
    const { answers, reports } = call.workspace.tables;
    // Answers whose id is stored already are left out, so sending the same ones again has no
    // effect.
    const unknown = call.body.answers.filter(({ id }: StreamedAnswer) => !answers.get(id));
    // Sets the report to the one that was checked above, whatever the answer itself names.
    for (const answer of unknown) answers.put({ ...answer, report: report.clientId });
    // openReport lets a completed report through only if it is a sub-task of one that is not done.
    // New answers reopen it; a mere repeat must not, or it would stay open until somebody
    // finalized it again.
    const isReopened = report.state === "completed" && unknown.length > 0;
    if (isReopened) reports.change(report.id, { state: "open" });
  },

  finalizeReport: (call) => {
    const report = openReport(call, call.params.reportClientId);
    const { workflows, oldWorkflows, answers } = call.workspace.tables;
    // The version that the report was started with decides which steps and labels apply. It is
    // looked up among the old versions first, and the current workflow is used if it is not there.
    const version = versionKey(report.workflow, report.workflowVersion);
    const flow = (oldWorkflows.get(version) ?? workflows.get(report.workflow))?.flow;
    const ofReport = answers.all().filter((answer) => answer.report === report.clientId);
    // The newest answer to the workflow's outermost element closes the report, and its time
    // becomes the end date. Without a workflow or without that answer the report is incomplete.
    const completion = flow && newestAnswer(ofReport, flow.id);
    if (!completion) throw new Refusal(400, reportRefusals.incomplete);
    const title = titleFrom(flow, ofReport);
    const reportActivities = countAnsweredSteps(flow, ofReport);
    finishReport(
      call.workspace,
      { ...report, endDate: completion.timestamp, title, answers: labelAnswers(flow, ofReport) },
      // The post was sent as the report began.
      { ...report.started?.post, reportTitle: title, reportActivities },
    );
  },

  cancelReport: ({ workspace, params }) => {
    const report = existing(findReport(workspace, params.reportClientId ?? ""), "report");
    if (isFinal(workspace, report)) throw new Refusal(400, reportRefusals.complete);
    // Covers sub-tasks at any depth, including completed ones, but not the parent or siblings.
    for (const { id } of [report, ...subTasksOf(workspace, report)]) {
      workspace.tables.reports.change(id, { state: "cancelled" });
    }
  },

  addReportCollaborators: (call) => {
    const report = openReport(call, call.body.reportClientId);
    // Keeps the order and drops repeats: [2] with [3, 2] added gives [2, 3].
    const collaborators = [...new Set([...(report.collaborators ?? []), ...call.body.collaborators])];
    call.workspace.tables.reports.change(report.id, { collaborators });
    // Marked as changed, sub-tasks that are done already reach the new collaborators, too.
    for (const { id } of subTasksOf(call.workspace, report)) call.workspace.tables.reports.change(id, {});
    return { collaborators };
  },

  // Completed sub-tasks are included while the report at the top is not done, and so are reports
  // that the person can work on just because of one above.
  getCollaborativeReports: ({ workspace, person }) => ({
    ongoingReports: workspace.tables.reports
      .all()
      .filter(({ state }) => state !== "cancelled")
      .filter((report) => !isFinal(workspace, report) && isCollaborator(workspace, report, person.id))
      .map(({ clientId }) => clientId),
  }),

  getOngoingReport: ({ workspace, query }) => {
    const report = existing(findReport(workspace, query.reportClientId), "report");
    const { id, author, startDate, post, status } = report;
    const start = (report.started ?? {}) as Sent<OngoingReportStart>;
    // The scheduled instance is taken out here because it is returned in full beside the report.
    const { workflow, calendarEvent: _, scheduledInstance: __, ...started } = start;
    const name = workspace.tables.workflows.get(report.workflow)?.name ?? "";
    const instance = workspace.tables.scheduledInstances.get(report.scheduledInstance);
    // Later entries win: first the defaults for a report without parent and unit, then what was
    // sent at the start, then the values that the server holds.
    return {
      report: {
        ...rootReport,
        ...started,
        id,
        workflow: { ...workflow!, name },
        createdBy: author,
        post: post!,
        submittedDate: startDate,
        reportStatusId: status,
      },
      scheduledInstance: instance ? toInstance(workspace, instance) : null,
    };
  },

  getOngoingReportChanges: ({ workspace, params, query }) => {
    const report = existing(findReport(workspace, params.reportClientId ?? ""), "report");
    // Only the answers are limited to what changed since the last sync. Collaborators, state and
    // status are sent in full, so the client can replace its own.
    const { items } = workspace.tables.answers.changedSince(momentOf(query.lastSyncTime));
    return {
      userCollaborators: collaboratorsOf(workspace, report),
      state: report.state,
      status: report.status,
      answers: items.filter((answer) => answer.report === report.clientId),
      syncTime: workspace.syncTime(),
    };
  },
} satisfies Area;

/** The fields of a report that was not started from another one, and is about no unit. */
const rootReport = {
  parentClientId: null,
  progenitorClientId: null,
  parentSubjectUnitId: null,
  subjectUnitId: null,
  teamDoneFor: null,
};

const isCollaborator = (workspace: Workspace, report: Report, person: number) =>
  collaboratorsOf(workspace, report).includes(person);

/**
 * Returns the report if the person may still change it. The order of the checks decides the
 * message: a cancelled sub-task below a completed report is refused as complete, and a person who
 * is not a collaborator learns first that a report is done or cancelled.
 */
function openReport(
  { workspace, person }: Pick<Call<"ping">, "workspace" | "person">,
  clientId = "",
): Report {
  const report = existing(findReport(workspace, clientId), "report");
  if (isFinal(workspace, report)) throw new Refusal(400, reportRefusals.complete);
  if (report.state === "cancelled") throw new Refusal(400, reportRefusals.cancelled);
  if (!isCollaborator(workspace, report, person.id)) {
    throw new Refusal(403, reportRefusals.notACollaborator);
  }
  return report;
}
