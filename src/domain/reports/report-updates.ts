import { simpleError } from "../../base/log/crash-report.ts";
import { EventBus } from "../../base/util/event-bus.ts";
import type { FlowAnswer } from "../../engine/answer-model.ts";
import type { FlowReportStatus } from "../../storage/rows/flow-report.ts";

/** What a sync changed about a report, for the screens that show it. */
export type ReportUpdate =
  | { type: "OpenStateChangeUpdate"; reportId: string; openState: FlowReportStatus }
  | { type: "NewAnswersUpdate"; reportId: string; newAnswers: FlowAnswer[] }
  /** The server did not want them: they are gone from the device. */
  | { type: "AnswersRefused"; reportId: string; answers: FlowAnswer[] }
  | { type: "ReportSynced"; reportId: string; parentClientId: string | null };

export const ReportUpdateBus = new EventBus<ReportUpdate>();

const publish = (update: ReportUpdate) => ReportUpdateBus.dispatch(update, simpleError);

export function Flow_publishOpenStateChange(reportId: string, openState: FlowReportStatus): void {
  publish({ type: "OpenStateChangeUpdate", reportId, openState });
}

export function Flow_publishNewAnswers(reportId: string, newAnswers: FlowAnswer[]): void {
  publish({ type: "NewAnswersUpdate", reportId, newAnswers });
}

export function Flow_publishRefusedAnswers(reportId: string, answers: FlowAnswer[]): void {
  publish({ type: "AnswersRefused", reportId, answers });
}

export function Flow_publishReportSynced(reportId: string, parentClientId: string | null): void {
  publish({ type: "ReportSynced", reportId, parentClientId });
}
