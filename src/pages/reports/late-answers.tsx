import { FlatButton } from "../../app-core/controls/button.tsx";
import { UI_closeDialog, UI_openDialog } from "../../app-core/ui/dialog.tsx";
import { simpleError } from "../../base/log/crash-report.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { Flow_getFullReport } from "../../domain/reports/load-report.ts";
import type { FullFlowReport } from "../../domain/reports/report-records.ts";
import { ReportUpdateBus } from "../../domain/reports/report-updates.ts";
import { I18N_displayLanguage, I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { hashHistory } from "../../router/history.ts";
import { Rout_flowExecutionPath } from "../../router/routes/flow.ts";
import { User_getProfilesByIds } from "../../session/user.ts";
import { closedTexts, discardedText } from "./execution/closed-texts.ts";

/**
 * The server refuses answers for good: mostly because a colleague has ended the report before they were sent. People
 * would take their photos for delivered. Of a report that has ended, its own page says so; of any other, nobody does.
 */
export function tellOfLateAnswers(): void {
  const late = new Set<string>();
  ReportUpdateBus.subscribe((update) => {
    const { type, reportId } = update;
    if (type === "AnswersRefused" && update.answers.some((answer) => answer.type !== "section")) {
      late.add(reportId);
    }
    // By now the device knows how the report has ended.
    if (type !== "ReportSynced" || !late.delete(reportId)) return;
    const isShown = hashHistory.current().startsWith(Rout_flowExecutionPath(reportId));
    tell(reportId, isShown).catch(simpleError);
  });
}

type Notice = { reportId: string; name: string; text: string };

/** What people have not read yet, for one dialog after the other. */
const unread: Notice[] = [];

async function tell(reportId: string, isShown: boolean): Promise<void> {
  const report = await Flow_getFullReport(createLogger("tellOfLateAnswers"), reportId);
  if (!report || (isShown && report.status !== "open")) return;
  const { title, workflow } = report;
  unread.push({ reportId, name: title ?? workflow.name, text: await whatHappened(report) });
  showFirst();
}

async function whatHappened({ status, workflow, flowSummary }: FullFlowReport): Promise<string> {
  const language = I18N_displayLanguage();
  if (status === "open") return discardedText(status, language);
  const completedBy = flowSummary.completedBy ?? -1;
  const { message, discarded } = closedTexts(status, {
    language,
    reportType: workflow.type,
    completedBy: (await User_getProfilesByIds([completedBy])).get(completedBy)?.name,
  });
  return `${message} ${discarded}`;
}

function showFirst(): void {
  const [notice] = unread;
  if (!notice) {
    UI_closeDialog();
    return;
  }
  const goOn = () => {
    unread.shift();
    showFirst();
  };
  const ok = <FlatButton label={I18N_pickCurrent({ enGB: "Ok" })} primary keyboardFocused onClick={goOn} />;
  const { reportId: key, name: title } = notice;
  UI_openDialog({ key, title, actions: ok, onRequestClose: goOn }, <p>{notice.text}</p>);
}
