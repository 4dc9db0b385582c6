/*
 * Joins the server's report with the workflow, steps and units that its ids point to. The report
 * has to come first, since it holds those ids; the lookups then run side by side. Steps and units
 * go to `groupAnswers` as maps by id, and the rest is handed to the page as it is.
 */
import type { Logger } from "../../base/log/logger.ts";
import { Util_compact, Util_mapBy, Util_unique } from "../../base/util/collections.ts";
import {
  type ReportAnswer,
  Rpts_fetchReportView,
  type ServerReport,
} from "../../domain/reports/server-report.ts";
import { fetchUnit, fetchUnitsByIds } from "../../domain/workflows/units.ts";
import { WF_getWorkflow } from "../../domain/workflows/workflow-store.ts";
import { NO_UNITS_AVAILABLE } from "../../engine/answer-model.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { IDB_actionTypeRead } from "../../storage/legacy-db/repositories.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import { type GroupedAnswers, groupAnswers } from "./group-answers.ts";

/** A finished report with what this device knows of the things it names. */
export type ViewedReport = GroupedAnswers & {
  title: string;
  /** The server keeps it in an older form, without answers. */
  isLegacy: boolean;
  subjectUnit: Unit | null;
  /**
   * Both the units chosen in answers and the subjects of the reports that answers name.
   */
  unitsInAnswers: Unit[];
  reportDetails: NonNullable<ServerReport["reportDetails"]>;
  photoUrls: NonNullable<ServerReport["photoUrls"]>;
};

/** Null when the server has no such report. */
export async function fetchViewedReport(
  logger: Logger,
  reportId: number,
  { fetchReport = Rpts_fetchReportView } = {},
): Promise<ViewedReport | null> {
  const report = await fetchReport(reportId);
  if (!report) {
    logger.warn("could not find report to view", { reportId });
    return null;
  }
  const { workflow, subjectUnitId, reportDetails = {}, photoUrls = {} } = report;
  // An empty list lets the steps below run unchanged on a report without answers.
  const answers = report.answers ?? [];
  const places = Util_compact(answers.map(({ activityIds }) => activityIds));
  // `== null` covers undefined too, yet lets an id of 0 through. Ids are made unique first, so ten
  // answers to one step read that step once.
  const [known, subjectUnit, steps, units, unitsInAnswers] = await Promise.all([
    workflow == null ? null : WF_getWorkflow(logger, workflow, { includeDeleted: true }),
    subjectUnitId == null ? null : fetchUnit(logger, subjectUnitId),
    Promise.all(Util_unique(places.map(({ activity }) => activity)).map(IDB_actionTypeRead)),
    fetchUnitsByIds(Util_unique(Util_compact(places.map(({ unit }) => unit?.id)))),
    fetchUnitsByIds(unitIdsIn(answers, reportDetails)),
  ]);
  // `isLegacy` looks at the report's own `answers`, not at the list made above: null is legacy,
  // while an empty list is truthy and so is not.
  return {
    title: known?.name ?? I18N_pickCurrent({ enGB: "Report" }),
    isLegacy: !report.answers,
    ...groupAnswers(answers, {
      steps: Util_mapBy(Util_compact(steps), "id"),
      units: Util_mapBy(units, "id"),
    }),
    subjectUnit,
    unitsInAnswers,
    reportDetails,
    photoUrls,
  };
}

/**
 * "No units available" is a plain word in place of a list, so it is left out. For example, units
 * [7, 99] and reports ["sub-task", "unknown"], where only "sub-task" has details, with subject 8,
 * give the ids 7, 99 and 8; the undefined of "unknown" is dropped.
 */
function unitIdsIn(answers: readonly ReportAnswer[], details: ViewedReport["reportDetails"]): number[] {
  const chosen = answers.flatMap(({ value }) =>
    value.type === "units" && value.value !== NO_UNITS_AVAILABLE ? value.value : [],
  );
  const subjects = answers.flatMap(({ value }) =>
    value.type === "reports" ? value.value.map((id) => details[id]?.unitSubjectId) : [],
  );
  return Util_unique(Util_compact([...chosen, ...subjects]));
}
