/*
 * Turns one flow step of the open visit into the shape that the execution page shows, reading the
 * visit from storage on each call. Flow and title come from the step, while dates, teams, units
 * and procedure come from the visit around it.
 */
import { I18N_slug } from "../../../i18n/translate.ts";
import { Rpts_openReportRead } from "../../../storage/main-db/open-report.ts";
import type { ExecutionPageReport } from "../../reports/shown-report.ts";
import { WF_isFlowType } from "../step-types.ts";

/** The step of the open visit as a report of its own. Fails when it cannot be filled in as one. */
export async function fetchStepReport(visitId: string, stepId: number | null): Promise<ExecutionPageReport> {
  const visit = await Rpts_openReportRead();
  // This also throws when no visit is open, since undefined differs from any visit id.
  if (visit?.clientId !== visitId) throw new Error("Requested report not open");
  const step = visit.actionTypes.find(({ id }) => id === stepId);
  if (!step) throw new Error("Cannot find requested actionType");
  if (!WF_isFlowType(step) || !step.flow) throw new Error("ActionType is not a flow activity");
  const { workflow, dueDate, teams, startDate, flowUnitIds, procedure } = visit;
  // The step must be listed in the visit's workflow too, not just among its action types.
  if (!workflow.activities.some(({ id }) => id === stepId)) throw new Error("Cannot find requested activity");
  // The id is that of the visit, so reports made from two steps of one visit share it.
  return {
    id: visit.clientId,
    openState: "open",
    flow: step.flow,
    type: workflow.type,
    dueDate: dueDate && new Date(dueDate.value),
    assignee: { teams: teams?.map(({ name }) => name) ?? [] },
    flowTitle: I18N_slug(step.name),
    startDate: new Date(startDate.value),
    flowUnitIds,
    subjectUnitData: {},
    subjectUnitVersion: null,
    subtaskReports: new Map(),
    procedure: procedure && { id: procedure.id, name: I18N_slug(procedure.name) },
  };
}
