/*
 * Serves workflows, the procedures that group them and the report statuses, mostly as syncs of
 * what changed since a given moment. The table of workflows holds just the latest version of each;
 * publishVersion moves the former one to a second table, where getWorkflow finds it by id and
 * version. Plain and flow workflows share a table and are split by their flow field.
 */
import type { Procedure, Workflow } from "../records.ts";
import { existing } from "../refusal.ts";
import type { Workspace } from "../workspace.ts";
import type { Area } from "./area.ts";
import { momentForTeams, momentOf, teamIds } from "./syncing.ts";

export const workflows = {
  "workflows.sync": ({ workspace, body }) => ({
    workflows: workspace.tables.workflows
      .changedSince(momentOf(body.lastSyncTime))
      .items.filter((workflow) => !workflow.flow),
    syncTime: workspace.syncTime(),
  }),

  syncFlowWorkflows: ({ workspace, person, body }) => ({
    workflows: workspace.tables.workflows
      .changedSince(momentForTeams(person, body))
      .items.filter((workflow) => workflow.flow),
    syncTime: workspace.syncTime(),
    teams: teamIds(person),
  }),

  getWorkflow: ({ workspace, params, query }) => {
    const { workflows, oldWorkflows } = workspace.tables;
    const latest = workflows.get(Number(params.id));
    const version = Number(query.workflowVersion ?? latest?.numberOfVersions);
    // Without a version in the query the latest one is meant. If workflow 5 is at version 3 and
    // version 2 is asked for, the key "5.2" leads to the old one.
    const found =
      latest?.numberOfVersions === version
        ? latest
        : oldWorkflows.get(versionKey(Number(params.id), version));
    // Deleted workflows count as not found, unless the query holds the text "true".
    const visible = found?.isDeleted && query.includeDeleted !== "true" ? undefined : found;
    const { name, ...workflow } = existing<Workflow>(visible, "workflow");
    return { workflow: { ...workflow, name: { text: name } } };
  },

  addWorkflow: ({ workspace, params, body }) => {
    const { procedures, workflows } = workspace.tables;
    const procedure = existing(procedures.get(Number(params.procedure)), "procedure");
    const id = workflows.nextId();
    // The id and the first version number come after the body, which can override only the
    // defaults before it.
    workflows.put({ name: "", type: "task", adHoc: true, ...body, id, numberOfVersions: 1 });
    procedures.change(procedure.id, { activityTemplates: [...procedure.activityTemplates, id] });
    return { id };
  },

  editWorkflow: ({ workspace, params, body }) => {
    publishVersion(workspace, Number(params.workflow), body);
  },

  createProcedure: ({ workspace, body }) => {
    const id = workspace.tables.procedures.nextId();
    workspace.tables.procedures.put({ name: "", activityTemplates: [], ...body, id });
    return { id };
  },

  getProcedure: ({ workspace, params }) =>
    existing(workspace.tables.procedures.get(Number(params.id)), "procedure"),

  syncProcedures: ({ workspace, person, body }) => {
    // A procedure without a list of teams is for everybody, while one with an empty list is for
    // nobody. Those of other teams are sent too, with isAssigned false.
    const isAssigned = ({ teams }: Procedure) =>
      !teams || teams.some((team) => teamIds(person).includes(team));
    return {
      procedures: workspace.tables.procedures
        .changedSince(momentForTeams(person, body))
        .items.map((procedure) => ({
          isDeleted: false,
          ...procedure,
          isAssigned: isAssigned(procedure),
        })),
      syncTime: workspace.syncTime(),
      teams: teamIds(person),
    };
  },

  syncReportStatuses: ({ workspace, query }) => ({
    reportStatuses: workspace.tables.reportStatuses.changedSince(momentOf(query.lastSyncTime)).items,
    syncTime: workspace.syncTime(),
  }),
} satisfies Area;

/** The key of a version that a newer one replaced. */
export const versionKey = (id?: number, version?: number) => `${id}.${version}`;

/** Changes a workflow; reports that run its former version can still ask for that one. */
export function publishVersion(workspace: Workspace, id: number, changes: Partial<Workflow>): void {
  const { workflows, oldWorkflows } = workspace.tables;
  const former = existing(workflows.get(id), "workflow");
  // The key takes the former number: version 2 of workflow 5 is kept as "5.2", and the workflow
  // itself becomes version 3.
  oldWorkflows.put({ ...former, key: versionKey(id, former.numberOfVersions) });
  workflows.change(id, { ...changes, id, numberOfVersions: former.numberOfVersions + 1 });
}
