import { FlatButton } from "../../app-core/controls/button.tsx";
import { UI_closeDialog, UI_openDialog } from "../../app-core/ui/dialog.tsx";
import { simpleError } from "../../base/log/crash-report.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { Flow_getFullReport } from "../../domain/reports/load-report.ts";
import { ReportUpdateBus } from "../../domain/reports/report-updates.ts";
import { I18N_displayLanguage, I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { hashHistory } from "../../router/history.ts";
import { Rout_flowExecutionPath } from "../../router/routes/flow.ts";
import { User_getProfilesByIds } from "../../session/user.ts";
import { closedTexts } from "./execution/closed-texts.ts";

/**
 * A colleague may end a report before a person's last answers have been sent: the server refuses them. The report's
 * own page says so; who is elsewhere by then would take their photos for delivered.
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
    if (!isShown) tell(reportId).catch(simpleError);
  });
}

type Notice = { reportId: string; name: string; text: string };

/** What people have not read yet, for one dialog after the other. */
const unread: Notice[] = [];

async function tell(reportId: string): Promise<void> {
  const report = await Flow_getFullReport(createLogger("tellOfLateAnswers"), reportId);
  if (!report || report.status === "open") return;
  const { status, title, workflow, flowSummary } = report;
  const completedBy = flowSummary.completedBy ?? -1;
  const { message, discarded } = closedTexts(status, {
    language: I18N_displayLanguage(),
    reportType: workflow.type,
    completedBy: (await User_getProfilesByIds([completedBy])).get(completedBy)?.name,
  });
  unread.push({ reportId, name: title ?? workflow.name, text: `${message} ${discarded}` });
  showFirst();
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
