/*
 * Works out from a server action who completed it, when, and with which files. A text action has
 * its answers in its own report entry, while an action with a workflow needs a further fetch of
 * the report that completed it. Both ways end in the same shape.
 */
import { err } from "../../base/log/crash-report.ts";
import type { ExtensibleFile } from "../../engine/answer-model.ts";
import { userProfiles } from "../../storage/main-db/main-db.ts";
import { type ReportAction, type ReportAnswer, Rpts_fetchReportView } from "../reports/server-report.ts";
import { Actn_answerExtensibleFiles, Actn_answerFileIds } from "./answer-files.ts";
import type { TextCompletion, WorkflowCompletion } from "./completion.ts";

/**
 * Completions built here have just one of the two optional parts, depending on whether the action
 * has a workflow.
 */
export type Completion = {
  at: Date;
  workflowCompletion?: WorkflowCompletion;
  textCompletion?: TextCompletion;
  fileIds: string[];
  extensibleFiles: ExtensibleFile[];
};

/** How the action was completed, if it was. What cannot be told is reported, and the action shows without it. */
export async function completionOf(
  action: ReportAction,
  { fetchReport = Rpts_fetchReportView } = {},
): Promise<Completion | null> {
  // Further entries are ignored.
  const [entry] = action.reports;
  if (!entry) return null;
  try {
    const about = { at: entry.doneAt, by: await userProfiles().get(entry.author) };
    if (action.workflow == null) {
      const answers = entry.answers ?? [];
      const textCompletion = { ...about, completionText: commentIn(answers) };
      return { at: about.at, textCompletion, ...filesIn(answers) };
    }
    const report = await fetchReport(entry.id);
    // Thrown so that a missing report takes the same way out as a failed fetch.
    if (!report) throw new Error("The report that completed the action is missing");
    const workflowCompletion = { ...about, reportClientId: report.clientId, report: entry.id };
    return { at: about.at, workflowCompletion, ...filesIn(report.answers ?? []) };
  } catch (error) {
    err(error, { extra: { action } });
    // Null also stands for an open action, so callers must look at the action's reports to tell
    // the two apart.
    return null;
  }
}

/** The comment with which a text action was completed: it is the first answer. */
function commentIn([first]: ReportAnswer[]): string | null {
  return first?.value.type === "string" ? first.value.value : null;
}

const filesIn = (answers: ReportAnswer[]) => ({
  fileIds: Actn_answerFileIds(answers),
  extensibleFiles: Actn_answerExtensibleFiles(answers),
});
