import { useRef } from "react";
import { httpClient } from "../../api/service.ts";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { findReportAction } from "../../domain/actions/find-report-action.ts";
import type { ReportAction } from "../../domain/reports/server-report.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Rout_back } from "../../router/navigate.ts";
import type { RoutedPage } from "../../router/route.ts";
import { teams, userProfiles } from "../../storage/main-db/main-db.ts";
import { AppCore__action__ActionFormPage } from "./form/page.tsx";
import { type ActionFormValues, assigneeIds } from "./form/values.ts";

/** Changes what a follow-up action says. What it asks to be completed stays. */
export function Actn_EditAction({ params }: Pick<RoutedPage, "params">) {
  const schedule = useRef<number>(undefined);
  const fetchAction = async (): Promise<ActionFormValues | null> => {
    const logger = createLogger("EditActionPage.fetchAction");
    try {
      const found = await findReportAction(logger, params);
      if (!found) return null;
      schedule.current = found.action.schedule;
      return await valuesOf(found.action);
    } catch (error) {
      throw logger.error(error);
    }
  };
  return (
    <div className="Actn_EditAction">
      <AppCore__action__ActionFormPage
        deps={Base_commonDeps()}
        fetchAction={fetchAction}
        onDone={(values) => {
          const { date: dueDate, description } = values;
          return httpClient.editAction(schedule.current!, { dueDate, description, ...assigneeIds(values) });
        }}
        doneLabel={I18N_pickCurrent({ enGB: "Edit", ptBR: "Salvar", ptPT: "Guardar" })}
        onBack={Rout_back}
      />
    </div>
  );
}

async function valuesOf(action: ReportAction): Promise<ActionFormValues> {
  const [team] = action.teams;
  const [user] = action.users;
  const find = async () => {
    if (team !== undefined) return teams().get(team);
    return user === undefined ? undefined : userProfiles().get(user);
  };
  const { dueDate: date, description } = action;
  return { assignedTo: (await find()) ?? null, date, description };
}
