import { Flow_reportTitle } from "../../../engine/report-title.ts";
import type { Execution } from "./execution.ts";

/** The title that the answers give the report. */
export function dynamicTitle({ store, evaluation }: Execution): string | null {
  const report = store.loads.report.maybeGet();
  const answers = store.loads.answers.maybeGet();
  return report && answers && Flow_reportTitle(report.flow, evaluation.summaryOf(report, answers));
}

/** Saves the title whenever an answer changes it, also one that is written after the page was left. */
export function followTitle(execution: Execution): void {
  const { store } = execution;
  let answers = store.loads.answers.maybeGet();
  let title: string | null | undefined;
  store.subscribe(() => {
    const current = store.loads.answers.maybeGet();
    const report = store.loads.report.maybeGet();
    if (!report || !current || current === answers) return;
    answers = current;
    // The first title is compared with the stored one: the app may have ended before an earlier visit saved it.
    const before = title === undefined ? report.storedTitle : title;
    try {
      title = dynamicTitle(execution);
    } catch {
      return; // the answers lead in a circle: the page's body says so
    }
    if (before !== undefined && before !== title) void save(execution, report.id, title);
  });
}

async function save({ services }: Execution, reportId: string, title: string | null): Promise<void> {
  try {
    await services.saveTitle(reportId, title);
  } catch (error) {
    services.deps.createLogger("ExecutionPage.saveTitle").error(error, { reportClientId: reportId });
  }
}
