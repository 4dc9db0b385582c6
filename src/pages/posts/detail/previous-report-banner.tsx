/*
 * Shows a button that leads back into an interrupted report. When mounted, it reads the stored
 * continuation, then the report that this names, then the report's workflow for its name; each
 * step needs the one before.
 */
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { PromiseState_useOnMount } from "../../../app-core/ui/promise-state.tsx";
import { Todo_ResumeIcon } from "../../../app-core/ui/resume-icon.tsx";
import { createLogger } from "../../../base/log/create-logger.ts";
import { WF_resolveStoredWorkflow } from "../../../domain/workflows/workflow-store.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_slug } from "../../../i18n/translate.ts";
import { Rout_toFlowExecution } from "../../../router/routes/flow.ts";
import { DB_lookup } from "../../../storage/main-db/lookup.ts";
import { flowReports } from "../../../storage/main-db/main-db.ts";

/** Offers to go on with the report that the person had interrupted to fill in this one. */
export function Post_PreviousReportBanner({ flowContinuationId }: { flowContinuationId: string }) {
  const left = PromiseState_useOnMount(Base_commonDeps(), findLeftReport, () => null);
  return left.render((found) => {
    // Without a find, `found?.` gives undefined, which differs from the id, so nothing is drawn.
    // The same happens if the address names "a" while "b" is stored, or if the report is no longer
    // open.
    if (found?.continuation.continuationId !== flowContinuationId || found.status !== "open") return null;
    // Section and scroll position go along, so that the report can open at the place where it was
    // left.
    const { reportId, sectionId, scrollTop } = found.continuation;
    return (
      <button
        type="button"
        className="Post_PreviousReportBanner"
        onClick={() => Rout_toFlowExecution(reportId, { sectionId, scrollTop })}
      >
        <span className="Post_PreviousReportBanner_texts">
          {I18N_pickCurrent({ enGB: "Continue where you left off:" })}
          <quelby-ellipsis>{found.workflowName}</quelby-ellipsis>
        </span>
        <Todo_ResumeIcon />
      </button>
    );
  });
}

async function findLeftReport() {
  const logger = createLogger("PreviousReportBanner.componentDidMount");
  try {
    const continuation = await DB_lookup("flowContinuation").get();
    // Without a continuation no report is looked up, and both gaps end in the same error below.
    const report = continuation && (await flowReports().get(continuation.reportId));
    if (!report) throw new Error("The report to continue is not on the device");
    const workflow = await WF_resolveStoredWorkflow(logger, report.workflow);
    return { continuation, status: report.status, workflowName: I18N_slug(workflow?.name) };
  } catch (error) {
    // Whatever fails above is logged and becomes null: the banner stays away, and the rest of the
    // page is not affected.
    logger.error(error);
    return null;
  }
}
