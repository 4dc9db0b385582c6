import { sendWatched } from "../../api/server-methods.ts";
import type { ReportAnswerValue } from "../../engine/report-answer-value.ts";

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
  actions?: ReportAction[];
  subjectUnitId?: number | null;
  /** Of the reports that answers name, by their ids there. */
  reportDetails?: Record<string, NamedReport>;
  /** Addresses of photos, drawings and videos, by file id. */
  photoUrls?: Record<string, string>;
};

export type ReportAction = {
  /** The id of its scheduled instance. */
  actionId: string;
  /** By this the server changes and deletes it. */
  schedule: number;
  createdBy: number;
  users: number[];
  teams: number[];
  /** None for one that is answered with a comment. */
  workflow?: number | null;
  procedure?: number | null;
  description: string;
  dueDate: Date;
  /** How it was completed. The first one counts. */
  reports: {
    id: number;
    doneAt: Date;
    author: number;
    workflow?: number | null;
    answers?: ReportAnswer[] | null;
  }[];
};

type NamedReport = { unitSubjectId?: number | null; postId: string; title: string };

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

/** By the id that the server gave the report. Nothing when the server has no such report. */
export async function Rpts_fetchReportView(reportId: number): Promise<ServerReport | null> {
  return (await sendWatched<ServerReport | "">("v2.reports.get", { id: reportId })) || null;
}

export async function Rpts_editReportStatus(reportId: number, statusId: number): Promise<void> {
  await sendWatched("v2.reports.editStatus", { id: reportId, status: statusId });
}
