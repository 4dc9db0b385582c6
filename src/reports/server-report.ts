import { Serv_send } from "../api/server-methods.ts";
import type { ServerRow } from "../api/wire.ts";
import type { ExtensibleFile } from "../engine/answer-model.ts";

/** A finished report as the server gives it back. */
export type ServerReport = {
  id: number;
  clientId: string;
  workflow?: number | null;
  author: number;
  endDate?: Date | null;
  /** None for a report that the server keeps in an older form. */
  answers?: ReportAnswer[] | null;
  /** The follow-up actions that were raised from it. */
  actions?: ServerRow[];
  subjectUnitId?: number | null;
  /** Of the reports that answers name, by their ids there. */
  reportDetails?: Record<string, NamedReport>;
  /** Addresses of photos, drawings and videos, by file id. */
  photoUrls?: Record<string, string>;
};

export type NamedReport = { unitSubjectId?: number | null; postId: string; title: string };

export type ReportAnswer = {
  label: string;
  value: ReportAnswerValue;
  timestamp?: Date;
  /** Where in a visit it was given. */
  activityIds?: {
    activity: number;
    unit?: { id: number; instance: number | string } | null;
    node?: { cycle: number | string } | null;
    form?: { id: number } | null;
  } | null;
};

export type ReportAnswerValue =
  | { type: "boolean"; value: boolean }
  | { type: "date"; value: string }
  | { type: "number" | "calculation"; value: number }
  | { type: "string" | "section"; value: string }
  | { type: "select" | "photos" | "files"; value: string[] }
  | { type: "extensible-files"; value: ExtensibleFile[] }
  | { type: "units"; value: number[] | "no-units-available" }
  | { type: "reports"; value: (string | number)[] };

/** By the id that the server gave the report. Nothing when the server has no such report. */
export async function Rpts_fetchReportView(reportId: number): Promise<ServerReport | null> {
  return (await Serv_send<ServerReport | "">("v2.reports.get", { id: reportId })) || null;
}

export async function Rpts_editReportStatus(reportId: number, statusId: number): Promise<void> {
  await Serv_send("v2.reports.editStatus", { id: reportId, status: statusId });
}
