/*
 * Serves scheduled work and the reports that complete it, and lets a person raise, change and
 * withdraw actions. Whether work is done isn't stored on it: that follows from the completed
 * reports that name its id. Both syncs read what changed since the caller's last one, narrow it to
 * the caller and map it to the form that is sent. Raising, editing and deleting write the instance
 * first, and then tell the assignees through tellOfAction, which also records an event on the
 * report that the action came from.
 */
import { randomUUID } from "node:crypto";
import type { Person, Report, ScheduledInstance } from "../records.ts";
import { existing } from "../refusal.ts";
import type { Workspace } from "../workspace.ts";
import type { Area } from "./area.ts";
import { countComments } from "./comments.ts";
import { addReportEvent } from "./finished-reports.ts";
import { notify } from "./notifications.ts";
import { collaboratorsOf } from "./report-tree.ts";
import { momentForTeams, teamIds } from "./syncing.ts";

export const todo = {
  syncTodo: ({ workspace, person, body }) => {
    const { items } = workspace.tables.scheduledInstances.changedSince(momentForTeams(person, body));
    // Work that was taken from a person is still sent to them, marked as deleted, or their device
    // would never learn of it. If the users change from [3] to [4], person 3 gets it with
    // isDeleted true and person 4 with false.
    return {
      scheduledInstances: items
        .filter((instance) => isAssigned(person, instance) || wasAssigned(person, instance))
        .filter((instance) => !isOver(workspace, person, instance))
        .map((instance) => ({
          ...toInstance(workspace, instance),
          isDeleted: instance.isDeleted === true || !isAssigned(person, instance),
        })),
      syncTime: workspace.syncTime(),
      teams: teamIds(person),
    };
  },

  syncDone: ({ workspace, person, body }) => {
    const { items } = workspace.tables.reports.changedSince(momentForTeams(person, body));
    return {
      doneReports: items
        .filter((report) => report.state === "completed" && isOfColleague(workspace, person, report))
        .map((report) => toDoneReport(workspace, person, report)),
      syncTime: workspace.syncTime(),
      teams: teamIds(person),
    };
  },

  addSchedule: ({ workspace, person, body }) => {
    const { scheduledInstances, reports } = workspace.tables;
    const { timezone: _, origin: report, ...fields } = body;
    // The body names the origin by its report id alone; the post is looked up here and kept beside
    // it. Schedule numbers continue from the highest one in use, and the 0 makes the first one 1
    // when the table is empty.
    const instance: ScheduledInstance = {
      ...fields,
      id: randomUUID(),
      schedule: Math.max(0, ...scheduledInstances.all().map(({ schedule }) => schedule)) + 1,
      origin: { report, post: reports.get(report)?.post },
      createdBy: person.id,
      lastModifiedAt: new Date().toISOString(),
    };
    scheduledInstances.put(instance);
    tellOfAction(workspace, person, instance, "actionCreated", "AssignedAnActionToYou");
  },

  editAction: ({ workspace, person, params, body }) => {
    const action = findAction(workspace, params.id);
    // The former lists only grow, and may name somebody who is assigned again. That does no harm,
    // since the present assignment is checked too: after users [3], [4] and [3] again, person 3
    // has the work and person 4 sees it as deleted.
    const formerUsers = [...(action.formerUsers ?? []), ...action.users];
    const formerTeams = [...(action.formerTeams ?? []), ...action.teams];
    const lastModifiedAt = new Date().toISOString();
    // The former lists and the time come after the body, so that nothing in it can replace them.
    const changed = { ...action, ...body, formerUsers, formerTeams, lastModifiedAt };
    workspace.tables.scheduledInstances.put(changed);
    tellOfAction(workspace, person, changed, "actionEdited", "UpdatedAnActionAssignedToYou");
  },

  deleteAction: ({ workspace, person, params }) => {
    const action = findAction(workspace, params.id);
    const lastModifiedAt = new Date().toISOString();
    // The record stays and is only marked, so that the next syncTodo can still pass the deletion
    // on.
    workspace.tables.scheduledInstances.change(action.id, { isDeleted: true, lastModifiedAt });
    tellOfAction(workspace, person, action, "actionDeleted", "RemovedActionAssignedToYou");
  },

  createSchedule: () => undefined,
  // Query values arrive as text and have to become numbers before they can equal the stored ids.
  getSchedule: ({ workspace, query }) =>
    workspace.tables.scheduledInstances
      .all()
      .filter(
        ({ procedure, workflow }) =>
          procedure === Number(query.procedure) && workflow === Number(query.workflow),
      ),
} satisfies Area;

/**
 * A person is assigned by name or through one of their present teams, so a change of teams changes
 * the answer without a change to the work.
 */
const isAssigned = (person: Person, { users, teams }: ScheduledInstance): boolean =>
  users.includes(person.id) || teams.some((team) => teamIds(person).includes(team));

const wasAssigned = (
  person: Person,
  { formerUsers = [], formerTeams = [], ...instance }: ScheduledInstance,
) => isAssigned(person, { ...instance, users: formerUsers, teams: formerTeams });

/** Whether the report counts for the person. Not if everybody has to do the work themselves, and a colleague did it. */
const isOwnShare = (person: Person, { oncePer }: ScheduledInstance, { author }: Report): boolean =>
  oncePer !== "oncePerUser" || author === person.id;

/** Whether old work is done, and not sent any more: devices forget done reports after a week, and would show it as due. */
function isOver(workspace: Workspace, person: Person, instance: ScheduledInstance): boolean {
  const { dueDate, oncePer, occurrences = 1 } = instance;
  const isDone = (report: Report) => completes(instance, report) && isOwnShare(person, instance, report);
  // Work done once per team never counts as over here, and neither does work that isn't due yet,
  // even if it is done. Otherwise the completed reports are counted: with two occurrences, one
  // report gives 1 >= 2, and the work stays. Without a number of occurrences, one report is
  // enough.
  return (
    oncePer !== "oncePerTeam" &&
    Date.parse(dueDate) < Date.now() &&
    workspace.tables.reports.all().filter(isDone).length >= occurrences
  );
}

const completes = ({ id }: ScheduledInstance, { scheduledInstance, state }: Report): boolean =>
  scheduledInstance === id && state === "completed";

function isOfColleague(workspace: Workspace, person: Person, report: Report): boolean {
  const author = workspace.tables.people.get(report.author);
  const people = [report.author, ...collaboratorsOf(workspace, report)];
  // The author's present teams count, not those at the time of the report. An author who is no
  // longer found adds no team, and a missing teamDoneFor matches none.
  const teams = [...(author ? teamIds(author) : []), report.teamDoneFor];
  return people.includes(person.id) || teamIds(person).some((team) => teams.includes(team));
}

function findAction(workspace: Workspace, schedule = ""): ScheduledInstance {
  // The parameter is a schedule number in text form, not the id of an instance.
  const ofSchedule = (instance: ScheduledInstance) => instance.schedule === Number(schedule);
  return existing(workspace.tables.scheduledInstances.find(ofSchedule), "action");
}

/** Scheduled work as the to-do list reads it. */
export function toInstance(workspace: Workspace, instance: ScheduledInstance) {
  const { formerUsers: _, formerTeams: __, ...fields } = instance;
  const { teams } = workspace.tables;
  // The former assignees stay on the server. Team ids become team records, and an id without a
  // record drops out: of [7, 9] with only 7 known, one team is left.
  return {
    ...fields,
    origin: instance.origin && toOrigin(workspace, instance.origin),
    teams: instance.teams.flatMap((id) => teams.get(id) ?? []),
  };
}

function toOrigin(workspace: Workspace, { report: id, post }: { report: number; post?: string }) {
  // If the report is gone, its details are undefined and the origin still names its id.
  const report = workspace.tables.reports.get(id);
  const workflowName = workspace.tables.workflows.get(report?.workflow)?.name;
  const commentCount = countComments(workspace, post);
  return { report: id, post, workflowName, commentCount, endDate: report?.endDate, author: report?.author };
}

/** The actions that were raised from a report. */
export const actionsFrom = (workspace: Workspace, report: number): ScheduledInstance[] =>
  workspace.tables.scheduledInstances
    .all()
    .filter((instance) => instance.origin?.report === report && !instance.isDeleted);

function toDoneReport(workspace: Workspace, person: Person, report: Report) {
  const { scheduledInstances, reports } = workspace.tables;
  const scheduled = scheduledInstances.get(report.scheduledInstance);
  // When everybody has to do the work themselves, a colleague's report is sent with null in the
  // schedule fields, so that it doesn't pass for the reader's own.
  const instance = scheduled && isOwnShare(person, scheduled, report) ? scheduled : undefined;
  const actions = actionsFrom(workspace, report.id);
  // One completed report makes an action count as done here, whatever its oncePer and occurrences
  // say.
  const isDone = (action: ScheduledInstance) => reports.find((one) => completes(action, one));
  return {
    report: report.id,
    clientId: report.clientId,
    title: report.title ?? null,
    origin: report.origin ?? null,
    author: report.author,
    workflow: report.workflow ?? -1,
    procedure: report.procedure ?? -1,
    status: report.status ?? null,
    commentCount: countComments(workspace, report.post),
    startDate: report.startDate,
    endDate: report.endDate ?? report.startDate,
    scheduledInstance: instance?.id ?? null,
    dueDate: instance?.dueDate ?? null,
    showOverdue: instance?.showOverdue ?? null,
    description: instance?.description ?? null,
    teamDoneFor: report.teamDoneFor ?? null,
    subjectUnitId: report.subjectUnitId ?? null,
    actionsCreated: actions.length,
    actionsCompleted: actions.filter(isDone).length,
  };
}

function tellOfAction(
  workspace: Workspace,
  person: Person,
  action: ScheduledInstance,
  type: "actionCreated" | "actionEdited" | "actionDeleted",
  reason: string,
): void {
  // Without a report to come from, there is nowhere to record the event, and nobody is notified.
  if (!action.origin) return;
  // The event has room for one user and one team, so only the first of each is recorded; the
  // notifications below still reach all assignees.
  const [assignee, teamAssignee] = [action.users[0], action.teams[0]];
  const about = { type, user: person.id, assignee, teamAssignee, actionInstance: action.id };
  const event = addReportEvent(workspace, action.origin.report, about);
  if (!event) return;
  // Going through the people, and not through the users and teams, gives one notification to
  // somebody who is assigned both by name and by team. After an edit these are the new assignees;
  // the former ones aren't told.
  const assigned = workspace.tables.people.all().filter((one) => isAssigned(one, action));
  for (const one of assigned) if (one.id !== person.id) notify(workspace, one.id, reason, { event });
}
