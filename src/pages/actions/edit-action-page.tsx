/*
 * Connects the shared action form to an action that exists already. On loading, the open action is
 * looked up and turned into form values; on saving, it is looked up again and the new date,
 * description and assignee go to the server. The form gets no loader for workflows, so it does not
 * offer to ask for one.
 */
import { httpClient } from "../../api/service.ts";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { findOpenAction } from "../../domain/actions/find-report-action.ts";
import type { ReportAction } from "../../domain/reports/server-report.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Rout_back } from "../../router/navigate.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Rout_replaceReportAction } from "../../router/routes/action.ts";
import { teams, userProfiles } from "../../storage/main-db/main-db.ts";
import { AppCore__action__ActionFormPage } from "./form/page.tsx";
import { type ActionFormValues, assigneeIds } from "./form/values.ts";

/** Changes the text, date and assignee of a follow-up action. The workflow that it asks for stays. */
export function Actn_EditAction({ params }: Pick<RoutedPage, "params">) {
  const findAction = async (logGroup: string) => {
    const logger = createLogger(`EditActionPage.${logGroup}`);
    try {
      return await findOpenAction(logger, params);
    } catch (error) {
      // Throwing on keeps the promise rejected. For a save, that makes the form show its failure
      // message instead of leaving.
      throw logger.error(error);
    }
  };
  const fetchAction = async () => {
    const action = await findAction("fetchAction");
    // When no open action is found, the empty result goes to the form as it is, which then calls
    // onGone.
    return action && valuesOf(action);
  };
  const save = async (values: ActionFormValues) => {
    // Looked up afresh, because the action may have been closed since the form was loaded.
    const action = await findAction("save");
    if (!action) return; // the page before shows what has become of it
    const { date: dueDate, description } = values;
    await httpClient.editAction(action.schedule, { dueDate, description, ...assigneeIds(values) });
  };
  return (
    <div className="Actn_EditAction">
      <AppCore__action__ActionFormPage
        deps={Base_commonDeps()}
        fetchAction={fetchAction}
        onGone={() => Rout_replaceReportAction(params.reportId!, params.scheduledInstanceId!)}
        onDone={save}
        doneLabel={I18N_pickCurrent({ enGB: "Edit", ptBR: "Salvar", ptPT: "Guardar" })}
        onBack={Rout_back}
      />
    </div>
  );
}

async function valuesOf(action: ReportAction): Promise<ActionFormValues> {
  // The form holds one assignee, so the first of each list is taken, and a team goes before a
  // user.
  const [team] = action.teams;
  const [user] = action.users;
  const find = async () => {
    if (team !== undefined) return teams().get(team);
    return user === undefined ? undefined : userProfiles().get(user);
  };
  const { dueDate: date, description } = action;
  // An assignee that is not in the local database becomes null, and isComplete then holds back
  // saving until somebody is chosen. isDateChanged stays unset, so an overdue date is accepted.
  return { assignedTo: (await find()) ?? null, date, description };
}
