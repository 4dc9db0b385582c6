import { simpleError } from "../../base/log/crash-report.ts";
import { EventBus } from "../../base/util/event-bus.ts";
import type { FlowAnswer } from "../../engine/answer-model.ts";
import type { FlowReportStatus } from "../../storage/rows/flow-report.ts";
import type { Unit } from "../../storage/rows/unit.ts";

/** What a sync or another tab has changed about a report, for the screens that show it. */
export type ReportUpdate =
  | { type: "OpenStateChangeUpdate"; reportId: string; openState: FlowReportStatus }
  | { type: "NewAnswersUpdate"; reportId: string; newAnswers: FlowAnswer[] }
  /** The server did not want them: they are gone from the device. */
  | { type: "AnswersRefused"; reportId: string; answers: FlowAnswer[] }
  | { type: "ReportSynced"; reportId: string; parentClientId: string | null }
  /** The unit that the report is about has come to the device. */
  | { type: "SubjectUnitCame"; reportId: string; unit: Unit };

export const ReportUpdateBus = new EventBus<ReportUpdate>();

let otherTabs: BroadcastChannel | undefined;

/** Brings the screens of this tab what other tabs change. All of them work on the same database. */
export function Flow_followOtherTabs(): void {
  otherTabs = new BroadcastChannel("report updates");
  otherTabs.onmessage = ({ data }) => ReportUpdateBus.dispatch(data, simpleError);
}

/** For what a person has done here: this tab shows it already. */
export function Flow_tellOtherTabs(update: ReportUpdate): void {
  otherTabs?.postMessage(update);
}

function publish(update: ReportUpdate): void {
  ReportUpdateBus.dispatch(update, simpleError);
  Flow_tellOtherTabs(update);
}

export function Flow_publishOpenStateChange(reportId: string, openState: FlowReportStatus): void {
  publish({ type: "OpenStateChangeUpdate", reportId, openState });
}

export function Flow_publishNewAnswers(reportId: string, newAnswers: FlowAnswer[]): void {
  publish({ type: "NewAnswersUpdate", reportId, newAnswers });
}

export function Flow_publishRefusedAnswers(reportId: string, answers: FlowAnswer[]): void {
  ReportUpdateBus.dispatch({ type: "AnswersRefused", reportId, answers }, simpleError); // one tab tells the person
}

export function Flow_publishReportSynced(reportId: string, parentClientId: string | null): void {
  publish({ type: "ReportSynced", reportId, parentClientId });
}

export function Flow_publishSubjectUnit(reportId: string, unit: Unit): void {
  publish({ type: "SubjectUnitCame", reportId, unit });
}
