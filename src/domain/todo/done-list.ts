/*
 * Builds the list of finished work. The rows are read first, then the records they point to are
 * loaded together into maps by id, and each row is joined with its author, workflow, procedure,
 * unit, team and post from those maps. A missing author drops the row, while other missing
 * relations leave a gap in the view. The helpers at the end answer questions about a single entry.
 */
import type { Logger } from "../../base/log/logger.ts";
import type { UserProfile } from "../../base/store/session-records.ts";
import { Util_compact, Util_mapBy } from "../../base/util/collections.ts";
import { I18N_slugRecords } from "../../i18n/translate.ts";
import { User_getProfilesByIds } from "../../session/user.ts";
import { doneReports, posts, procedures, teams } from "../../storage/main-db/main-db.ts";
import type { DoneReport } from "../../storage/rows/done-report.ts";
import type { Procedure } from "../../storage/rows/procedure.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { fetchUnitsByIds } from "../workflows/units.ts";
import { WF_getWorkflows } from "../workflows/workflow-store.ts";
import { namedIds } from "./named-ids.ts";

/** Finished work with everything that its line in the list shows. */
export type DoneReportView = Pick<
  DoneReport,
  | "title"
  | "origin"
  | "scheduledInstance"
  | "clientId"
  | "commentCount"
  | "isSyncing"
  | "description"
  | "actionsCreated"
> & {
  /**
   * Null unless a post of type "report" with the same client id is on the device.
   */
  postId: string | null;
  author: UserProfile;
  /**
   * Null when the row holds -1 for none, or when nothing was found for its id.
   */
  workflow: Workflow | null;
  procedure: Procedure | null;
  startDate: Date;
  /**
   * Undefined when the work was not done for a team, or that team is not on the device.
   */
  teamDoneForName?: string;
  unitSubject: Unit | null;
  actionsCompleted?: number;
};

/** Newest first. What an unknown person finished is left out, and reported. */
export async function Todo_fetchDoneReports(logger: Logger): Promise<DoneReportView[]> {
  const rows = await doneReports().orderBy("startDate").reverse().toArray();
  const related = await loadRelated(logger, rows);
  return rows.flatMap((row): DoneReportView[] => {
    // `flatMap` lets a row vanish by giving an empty array, so one unknown author does not cost
    // the person the whole list.
    const author = related.authors.get(row.author);
    if (!author) {
      logger.error("Could not find author for done report", { userId: row.author });
      return [];
    }
    return [
      {
        postId: related.posts.get(row.clientId)?.id ?? null,
        title: row.title,
        origin: row.origin,
        scheduledInstance: row.scheduledInstance,
        clientId: row.clientId,
        commentCount: row.commentCount,
        isSyncing: row.isSyncing,
        description: row.description,
        actionsCreated: row.actionsCreated,
        actionsCompleted: row.actionsCompleated,
        author,
        workflow: related.workflows.get(row.workflow) ?? null,
        procedure: related.procedures.get(row.procedure) ?? null,
        startDate: new Date(row.startDate),
        teamDoneForName: related.teams.get(row.teamDoneFor!)?.name,
        unitSubject: related.units.get(row.subjectUnitId!) ?? null,
      },
    ];
  });
}

/** Each kind is read at once, however many rows name it. */
async function loadRelated(logger: Logger, rows: DoneReport[]) {
  // Posts are matched by client id, which a row has from the start, whereas its `report` number is
  // still -1 until the server's entry arrives.
  const clientIds = rows.map(({ clientId }) => clientId);
  // `namedIds` leaves out null and -1, so those never reach a lookup. A row holding one of them
  // later finds nothing in the maps and falls back to null or undefined.
  const [authors, workflows, procedureRows, units, reportPosts, teamRows] = await Promise.all([
    User_getProfilesByIds(namedIds(rows, "author")),
    WF_getWorkflows(logger, namedIds(rows, "workflow")),
    procedures().bulkGet(namedIds(rows, "procedure")),
    fetchUnitsByIds(namedIds(rows, "subjectUnitId")),
    posts().where("reportClientId").anyOf(clientIds).toArray(),
    teams().bulkGet(namedIds(rows, "teamDoneFor")),
  ]);
  // A post of another type can carry the same client id; it must not supply the `postId`.
  const isReportPost = ({ contentType }: { contentType: string }) => contentType === "report";
  return {
    authors,
    workflows: Util_mapBy(Util_compact(workflows), "id"),
    procedures: Util_mapBy(I18N_slugRecords(Util_compact(procedureRows)), "id"),
    units: Util_mapBy(units, "id"),
    posts: Util_mapBy(reportPosts.filter(isReportPost), "reportClientId"),
    teams: Util_mapBy(Util_compact(teamRows), "id"),
  };
}

/** Whether the work was an action that was raised from another report. */
export function Todo_isActionDoneReport({ origin }: Pick<DoneReport, "origin">): boolean {
  // The loose comparison treats undefined like null, as no origin.
  return origin != null;
}

/**
 * Only null or undefined moves on to the next candidate. An empty title is kept: "" with a
 * workflow named "Harbour round" still gives "", while null gives "Harbour round".
 */
export function Todo_doneReportTitle({
  title,
  workflow,
  description,
}: Pick<DoneReportView, "title" | "workflow" | "description">): string | null {
  return title ?? workflow?.name ?? description;
}
