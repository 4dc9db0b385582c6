import type { Execution } from "./execution.ts";
import { shownSection } from "./sections.ts";
import { dynamicTitle } from "./title.ts";

/** The shown section's name, else the report's. */
export function pageTitle(execution: Execution): string | undefined {
  const report = execution.store.loads.report.maybeGet();
  if (!report) return undefined;
  const label = shownSection(report.flow, execution.place.sectionId)?.label;
  return label ?? orNull(() => dynamicTitle(execution)) ?? report.flowTitle ?? report.workflowName;
}

/** A completed section has no Done button, but the root section has one for as long as the report is open. */
export function doneButton({ store, evaluation, place }: Execution) {
  const report = store.loads.report.maybeGet();
  const answers = store.loads.answers.maybeGet();
  if (!report || !answers) return { showDone: true, isDoneDisabled: true };
  const section = shownSection(report.flow, place.sectionId);
  const isRoot = section === report.flow && report.openState === "open";
  const summary = section && orNull(() => evaluation.summaryOf(report, answers, section));
  return {
    showDone: isRoot || summary?.completedDate === null,
    isDoneDisabled: !store.loads.uploads.hasResolved() || store.loads.done.isInProgress(),
  };
}

/** Answers that lead in a circle have no summary: the page's body says so. */
function orNull<Value>(work: () => Value): Value | null {
  try {
    return work();
  } catch {
    return null;
  }
}
