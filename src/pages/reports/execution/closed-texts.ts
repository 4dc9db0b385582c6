/*
 * Words the notice for a report that is no longer open: a heading, a message, and what became of
 * the answers. The status picks a template from each table, and closedTexts fills in the
 * placeholders once the language is chosen.
 */
import { workflowTypeName } from "../../../app-core/report/workflow-type-name.ts";
import { I18N_pick, type LanguageTexts } from "../../../i18n/inline-texts.ts";
import type { FlowReportStatus } from "../../../storage/rows/flow-report.ts";

/**
 * Follows the report's statuses, so a new status does not compile until both tables have a text
 * for it.
 */
type Closed = Exclude<FlowReportStatus, "open">;

const headings: Record<Closed, LanguageTexts> = {
  cancelled: {
    enGB: "This {type} has been cancelled",
    context: "Title for a dialog box whilst working on a report",
  },
  completed: {
    enGB: "This {type} has already been completed",
    context: "Title for a dialog box whilst working on a report",
  },
  unassigned: {
    enGB: "This {type} has been unassigned.",
    context: "Title for a dialog box whilst working on a report",
  },
};

/**
 * The extra key is no status. It stands in for "completed" when the name of the person is known.
 */
const messages: Record<Closed | "completedBy", LanguageTexts> = {
  cancelled: {
    enGB: "This {type} has been cancelled by another user.",
    context: "Message in a dialog box whilst working on a report",
  },
  completed: {
    enGB: "This {type} has been marked as complete by another user.",
    context: "Message in a dialog box whilst working on a report",
  },
  completedBy: {
    enGB: "{name} marked this {type} as complete.",
    context: "Message in a dialog box whilst working on a report",
  },
  unassigned: {
    enGB: "This {type} is no longer assigned to you.",
    context: "Message in a dialog box whilst working on a report",
  },
};

/** Why nobody can work on a report any more, and what that means for the answers given in it. */
export function closedTexts(
  openState: Closed,
  { language, reportType, completedBy }: { language: string; reportType: string; completedBy?: string },
) {
  // A name given with another status is ignored, so a cancelled report keeps its own message. An
  // empty name counts as none.
  const name = openState === "completed" ? completedBy : undefined;
  // The replacements are functions, so a "$&" in a name stays as it is. Each placeholder is filled
  // once per text, and the type goes first, so a name that contains "{type}" is left alone.
  const text = (texts: LanguageTexts) =>
    I18N_pick(language, texts)
      .replace("{type}", () => workflowTypeName(reportType, language))
      .replace("{name}", () => name ?? "");
  return {
    heading: text(headings[openState]),
    message: text(messages[name ? "completedBy" : openState]),
    discarded: discardedText(openState, language),
  };
}

/**
 * Only a cancelled report loses everything. Any other status, even "open", gets the weaker text.
 */
export function discardedText(openState: FlowReportStatus, language: string): string {
  return openState === "cancelled"
    ? I18N_pick(language, { enGB: "All of your answers have been discarded." })
    : I18N_pick(language, { enGB: "Some of your answers may have been discarded." });
}
