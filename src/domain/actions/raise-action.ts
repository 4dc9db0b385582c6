import { httpClient } from "../../api/service.ts";
import { User_get } from "../../session/user.ts";
import { type ReportAction, Rpts_fetchReportView } from "../reports/server-report.ts";

export type NewAction = {
  description: string;
  dueDate: Date;
  users: number[];
  teams: number[];
  workflow?: number;
  procedure?: number;
};

const collaborators = { send: httpClient.addSchedule, fetchReport: Rpts_fetchReportView };

/**
 * Raises a follow-up action from a report. It fails when there is no answer; the server may have taken the action all
 * the same, and then a second try raises no other.
 */
export function actionRaiser(reportId: number, deps: Partial<typeof collaborators> = {}) {
  const { send, fetchReport } = { ...collaborators, ...deps };
  let isUnsure = false;

  const isRaised = async (action: NewAction) =>
    !!(await fetchReport(reportId))?.actions?.some((raised) => isSame(raised, action));

  return async (action: NewAction): Promise<void> => {
    if (isUnsure && (await isRaised(action))) return;
    isUnsure = true;
    await send({
      ...action,
      startDate: new Date(),
      oncePer: "onlyOnce",
      timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
      showOverdue: true,
      origin: reportId,
    });
  };
}

function isSame(raised: ReportAction, action: NewAction): boolean {
  return (
    raised.createdBy === User_get()?.id &&
    raised.description === action.description &&
    raised.dueDate.getTime() === action.dueDate.getTime() &&
    String(raised.users) === String(action.users) &&
    String(raised.teams) === String(action.teams) &&
    (raised.workflow ?? undefined) === action.workflow
  );
}
