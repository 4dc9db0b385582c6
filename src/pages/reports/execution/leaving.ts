import type { Logger } from "../../../base/log/logger.ts";
import type { ExecutionPageReport } from "../../../domain/reports/shown-report.ts";
import { Flow_sectionFailures } from "../../../engine/summary.ts";
import { takeAnswer } from "./answering.ts";
import { type Execution, stayCheck } from "./execution.ts";
import { Flow_parentSection, shownSection } from "./sections.ts";
import { dynamicTitle } from "./title.ts";

/**
 * Leads one level up: to the section around this one, to the report around a sub-task, or out. Completes nothing, and
 * stays when something that people take for answered cannot be written.
 */
export async function goBack(execution: Execution): Promise<void> {
  const { store, services, place, unwritten } = execution;
  const isHere = stayCheck(execution);
  if (!(await unwritten.write()) || !isHere()) return;
  const logger = services.deps.createLogger("ExecutionPage.back");
  const report = store.loads.report.maybeGet();
  const reportClientId = services.reportId;
  const parentSection = report && Flow_parentSection(report.flow, place.sectionId);
  if (parentSection) {
    services.routeToExecutionPage(reportClientId, { sectionId: parentSection.id });
    logger.log("routing to parent section", { reportClientId, parentSectionId: parentSection.id });
  } else if (report?.parentClientId) {
    toParentReport(services, report);
    logger.log("routing to parent report", { reportClientId, parentClientId: report.parentClientId });
  } else {
    services.routeBack();
    logger.log("routing back", { reportClientId });
  }
}

export function toParentReport(
  { routeToExecutionPage }: Execution["services"],
  { id, parentClientId }: ExecutionPageReport,
): void {
  routeToExecutionPage(parentClientId!, { comingFromSubTask: id });
}

/**
 * Completes the shown section, and with the root section the report. The load `done` tells how it went. When the
 * device has no room for some of the report's files, it only goes on if the person accepts that. Whoever leaves while it
 * still waits, as for a film, stops it, and is told at that moment: they would take the report for sent.
 */
export async function completeSection(execution: Execution, acceptsFullDevice = false): Promise<void> {
  const { store, services, place } = execution;
  const { done } = store.loads;
  if (done.isInProgress()) return;
  const logger = services.deps.createLogger("ExecutionPage.onDone");
  const isInSection = stayCheck(execution);
  let isGivenUp = false;
  const isHere = () => isInSection() && !isGivenUp; // who comes back has been told, and taps again
  const run = async () => {
    const leaving = new Promise<void>((resolve) => {
      execution.giveUpDone = () => {
        isGivenUp = true;
        resolve(); // the next Done must not wait for this one
      };
    });
    try {
      await Promise.race([complete(execution, isHere, logger, acceptsFullDevice), leaving]);
      if (execution.giveUpDone && !isHere()) services.tellNotCompleted();
    } catch (error) {
      services.tellNotCompleted();
      throw logger.error(error, { reportClientId: services.reportId, sectionId: place.sectionId });
    } finally {
      execution.giveUpDone = null;
    }
  };
  await done.trigger(run).catch(() => {}); // told above
}

async function complete(
  execution: Execution,
  isHere: () => boolean,
  logger: Logger,
  acceptsFullDevice: boolean,
): Promise<void> {
  const { store, services, evaluation, place, writes, unwritten, openQuestions } = execution;
  await writes.settled();
  if (!(await unwritten.write()) || !isHere()) return;

  const report = store.loads.report.mustGet()!;
  const section = shownSection(report.flow, place.sectionId)!;
  const about = { reportClientId: report.id, sectionId: section.id };
  const summarise = () => evaluation.summaryOf(report, store.loads.answers.mustGet(), section);
  const summary = summarise();
  const leadTo = (elementId: string) => ({ elementId, smooth: true, takeFocus: true });
  const [failure] = Flow_sectionFailures(section.id, summary);
  if (failure) {
    logger.log("failed validation", about);
    store.change({ showValidation: true, target: leadTo(failure.elementId) });
    return;
  }
  const asked = [...openQuestions].find(([, ask]) => ask());
  if (asked) {
    logger.log("asked about an answer that may be meant", about);
    store.change({ target: leadTo(asked[0]) });
    return;
  }

  const parentSection = Flow_parentSection(report.flow, place.sectionId);
  if (!parentSection && !acceptsFullDevice && !(await services.keepsAllFiles())) {
    logger.log("the device has no room for some files", about);
    const finish = (accepts: boolean) => () => void completeSection(execution, accepts);
    if (isHere()) services.tellOfFullDevice({ onTryAgain: finish(false), onFinish: finish(true) });
    return;
  }
  if (!isHere()) return;

  logger.log("creating completed answer", about);
  const base = services.createAnswerBase(section, undefined, store.loads.answers.mustGet());
  if (parentSection) execution.giveUpDone = null; // this answer is all that it takes
  await takeAnswer(execution, { ...base, type: "section", value: "completed" });
  logger.log("created completed answer", about);
  if (!isHere()) return;
  execution.giveUpDone = null;

  if (parentSection) {
    services.routeToExecutionPage(report.id, { sectionId: parentSection.id });
    logger.log("subsection complete, navigating to parent section", about);
  } else if (report.parentClientId) {
    // Only the summary with the section's own answer has the date of completion.
    await services.markReportAsCompleted(logger, report.id, summarise());
    logger.log("marked subtask complete", about);
    if (!isHere()) return;
    toParentReport(services, report);
    logger.log("subtask complete, navigating to parent report", about);
  } else {
    await services.onDone(summary, dynamicTitle(execution));
    logger.log("report completed", about);
  }
}
