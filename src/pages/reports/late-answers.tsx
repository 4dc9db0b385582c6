import { FlatButton } from "../../app-core/controls/button.tsx";
import { UI_closeDialog, UI_openDialog } from "../../app-core/ui/dialog.tsx";
import { simpleError } from "../../base/log/crash-report.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Util_filterAsync } from "../../base/util/async.ts";
import { Flow_getFullReport } from "../../domain/reports/load-report.ts";
import type { FullFlowReport } from "../../domain/reports/report-records.ts";
import { ReportUpdateBus } from "../../domain/reports/report-updates.ts";
import { Flow_getDescendantReports } from "../../domain/reports/sub-tasks.ts";
import { WF_resolveWorkflow } from "../../domain/workflows/workflow-store.ts";
import type { FlowAnswer } from "../../engine/answer-model.ts";
import { I18N_displayLanguage, I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { hashHistory } from "../../router/history.ts";
import { Rout_flowExecutionPath } from "../../router/routes/flow.ts";
import { User_getProfilesByIds } from "../../session/user.ts";
import { flowReports } from "../../storage/main-db/main-db.ts";
import { closedTexts, discardedText } from "./execution/closed-texts.ts";

/**
 * The server refuses answers for good: mostly because a colleague has ended the report before they were sent. People
 * would take their photos for delivered. Of a report that has ended, its own page says so; of any other, nobody does.
 */
export function tellOfLateAnswers(): void {
  const late = new Set<string>();
  ReportUpdateBus.subscribe((update) => {
    const { type, reportId } = update;
    if (type === "AnswersRefused" && update.answers.some(isSomebodysWork)) late.add(reportId);
    // Its page says so at once, and may be left before the rest is synced. Of a completed sub-task it says nothing.
    const isCancelled = type === "OpenStateChangeUpdate" && update.openState === "cancelled";
    if (isCancelled && isShownAt(hashHistory.current())(reportId)) late.delete(reportId);
    // By now the device knows how the report has ended.
    const isKnown =
      type === "ReportSynced" || (type === "OpenStateChangeUpdate" && update.openState !== "open");
    if (isKnown && late.size > 0) tellOfTree(late, reportId, hashHistory.current()).catch(simpleError);
  });
}

const isSomebodysWork = ({ type, isJoined }: FlowAnswer) => type !== "section" && !isJoined;

const isShownAt = (address: string) => (id: string) => address.startsWith(Rout_flowExecutionPath(id));

/** A report ends with all that was started from it: people read of that once, and not where the open page says so. */
async function tellOfTree(late: Set<string>, reportId: string, address: string): Promise<void> {
  const inTree = await Util_filterAsync(async (id: string) => (await rootOf(id)) === reportId)([...late]);
  const refused = inTree.filter((id) => late.delete(id)); // another update may have told of them meanwhile
  if (refused.length === 0) return;
  const isShown = isShownAt(address);
  const root = await flowReports().get(reportId);
  if (!root || root.status === "open") {
    for (const id of refused) await tell(id, isShown(id));
    return;
  }
  const below = await Flow_getDescendantReports(createLogger("tellOfLateAnswers"), reportId);
  await tell(reportId, [reportId, ...(below ?? [])].some(isShown));
}

/** The report that it was started from in the first place, if the device has that. */
async function rootOf(id: string): Promise<string> {
  const report = await flowReports().get(id);
  const root = await flowReports().get(report?.progenitorClientId ?? "");
  return root?.id ?? id;
}

type Notice = { reader: string; reportId: string; name: string; text: string };

/** What people have not read yet, for one dialog after the other. It may outlast their sign-in. */
let unread: Notice[] = [];

function presentReader(): string {
  const { customer, user } = DS_getData();
  return `${customer?.id} ${user?.id}`;
}

async function tell(reportId: string, isShown: boolean): Promise<void> {
  const logger = createLogger("tellOfLateAnswers");
  const report = await Flow_getFullReport(logger, reportId, { resolveWorkflow: WF_resolveWorkflow });
  if (!report || (isShown && report.status !== "open")) return;
  const { title, workflow } = report;
  const text = await whatHappened(report);
  unread.push({ reader: presentReader(), reportId, name: title ?? workflow.name, text });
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
  unread = unread.filter(({ reader }) => reader === presentReader());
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
