/*
 * Brings changes that come from outside into the loads of an open report page. `applyUpdate` picks
 * the branch by the type of the update and, for most types, by whether it concerns this report,
 * its root or a sub-task. What the update carries is merged at once; what it only hints at, such
 * as a sub-task's summary or file metadata, is fetched in the background and merged on arrival.
 * Each merge works on the state at that moment, so changes made during a fetch are kept. A fetch
 * that fails is logged and leaves the page as it was.
 */
import type { ReportUpdate } from "../../../domain/reports/report-updates.ts";
import type { FlowAnswer } from "../../../engine/answer-model.ts";
import { Flow_subTaskIdsOfAnswers } from "../../../engine/answers.ts";
import type { Execution } from "./execution.ts";
import { showSubject } from "./subject.ts";

/** Brings onto the page what a sync has changed. */
export function applyUpdate(execution: Execution, update: ReportUpdate): void {
  const { store, services } = execution;
  const isOwn = update.reportId === services.reportId;
  switch (update.type) {
    case "OpenStateChangeUpdate": {
      const isSubTask = store.loads.report.maybeGet()?.subtaskReports.has(update.reportId);
      // Both conditions may hold, or neither: an update about an unrelated report changes no
      // value.
      store.loads.report.update((report) => {
        if (!report) return report;
        const { reportId, openState } = update;
        return {
          ...report,
          ...(isOwn && { openState }),
          ...(reportId === report.progenitorClientId && { progenitorOpenState: openState }),
        };
      });
      // The update has only the open state, whereas the page keeps a whole summary, so that is
      // fetched again.
      if (isSubTask) void refreshSubTask(execution, update.reportId);
      break;
    }
    case "NewAnswersUpdate":
      if (!isOwn) break;
      store.loads.answers.update((answers) => withNewAnswers(answers, update.newAnswers));
      refreshFilesMetaData(execution, update.newAnswers);
      showNewSubTasks(execution, update.newAnswers);
      break;
    case "AnswersRefused":
      if (isOwn) void dropRefused(execution, update.answers);
      break;
    case "ReportSynced":
      // What the server knows of a file may come later than the answer that names it.
      if (isOwn) refreshFilesMetaData(execution, store.loads.answers.maybeGet() ?? []);
      // Goes by the parent, not by the known sub-tasks, so it also brings in one that the page has
      // not seen yet.
      if (update.parentClientId === services.reportId) void refreshSubTask(execution, update.reportId);
      break;
    case "SubjectUnitCame":
      if (isOwn) showSubject(store, update.unit);
      break;
  }
}

function withNewAnswers(answers: FlowAnswer[], newAnswers: FlowAnswer[]): FlowAnswer[] {
  // Replaces by id and puts the new ones last: a, b, c with a new b and d gives a, c, b, d.
  // Answers to the same element under different ids both stay.
  const ids = new Set(newAnswers.map(({ id }) => id));
  return [...answers.filter(({ id }) => !ids.has(id)), ...newAnswers];
}

/** The answers that the refused ones had replaced count again. The page may have dropped them: they are read anew. */
async function dropRefused({ store, services }: Execution, refused: FlowAnswer[]): Promise<void> {
  const refusedIds = refused.map(({ id }) => id);
  try {
    // Relies on the storage no longer giving the refused answers: one that it still held would
    // come back below.
    const stored = await services.fetchAnswers();
    store.loads.answers.update((answers) => {
      const kept = answers.filter(({ id }) => !refusedIds.includes(id));
      const keptIds = new Set(kept.map(({ id }) => id));
      // For an id on both sides the page's answer wins, as it may be newer than what was read.
      // Stored ones go first, those still being written after them.
      return [...stored.filter(({ id }) => !keptIds.has(id)), ...kept];
    });
  } catch (error) {
    services.deps.createLogger("ExecutionPage.dropRefused").error(error);
  }
}

export async function refreshFilesMetaData(
  { store, services }: Execution,
  answers: FlowAnswer[],
): Promise<void> {
  if (!answers.some(({ type }) => type === "files-select")) return;
  try {
    const found = await services.fetchFilesMetaData();
    // Fetched entries override known ones with the same key, and known ones that the fetch lacks
    // stay.
    await store.loads.filesMetaData.update((known) => new Map([...known, ...found]));
  } catch (error) {
    services.deps.createLogger("ExecutionPage.updateFilesMetaData").error(error);
  }
}

/**
 * They may have been started in another tab, or for somebody who has gone elsewhere meanwhile. Done waits for this: one
 * that the page does not know would count as finished.
 */
export function showNewSubTasks(execution: Execution, newAnswers: FlowAnswer[]): void {
  const known = execution.store.loads.report.maybeGet()?.subtaskReports;
  for (const id of Flow_subTaskIdsOfAnswers(newAnswers)) {
    // A failed fetch is caught inside `refreshSubTask`, so it ends the waiting of Done without
    // making it fail. While no report is loaded, every id counts as unknown.
    if (!known?.has(id)) void execution.writes.track(refreshSubTask(execution, id));
  }
}

async function refreshSubTask({ store, services }: Execution, subTaskId: string): Promise<void> {
  const logger = services.deps.createLogger("onReportUpdate.ReportSynced");
  try {
    const summary = await services.fetchSubtask(logger, subTaskId);
    // Without a summary the one already shown stays.
    if (!summary) return;
    await store.loads.report.update(
      (report) =>
        report && { ...report, subtaskReports: new Map(report.subtaskReports).set(subTaskId, summary) },
    );
  } catch (error) {
    logger.error(error, { reportClientId: subTaskId });
  }
}
