/*
 * Builds finished reports, their answers and the posts that show them on a timeline. The ids of a
 * report's client copy and of its post are hashed from the report number, so they stay the same
 * from run to run. A report carries its post id along, and reportPost uses it for the post.
 */
import type { Post, Report } from "../../records.ts";
import { post } from "./posts.ts";
import { uuidOf } from "./uuid-of.ts";

type Told = Pick<Report, "id" | "author" | "startDate" | "endDate"> & Partial<Report>;

/**
 * Gives the same id that report sets, so another record can refer to a report by its number alone.
 */
export const clientIdOf = (report: number): string => uuidOf(`report ${report}`);

/** A finished report with its place on a timeline. */
export const report = (fields: Told): Report => ({
  clientId: clientIdOf(fields.id),
  post: uuidOf(`post of report ${fields.id}`),
  state: "completed",
  location: 1,
  answers: [],
  ...fields,
});

/** Answers given one after the other until the report was done. */
export const answers = (endDate: string, ...told: [label: string, type: string, value: unknown][]) =>
  told.map(([label, type, value], index) => {
    // The answers lie a minute apart and the last one comes a minute before the end: three answers
    // until 12:00 get 11:57, 11:58 and 11:59. An endDate that cannot be parsed makes toISOString
    // throw.
    const timestamp = new Date(Date.parse(endDate) - (told.length - index) * 60_000).toISOString();
    return { label, value: { type, value }, timestamp };
  });

/**
 * The post is dated by the end of the report, and changes are spread last so that they win over
 * the derived fields.
 */
export const reportPost = (
  { workflow, endDate = "", ...report }: Report,
  workflowName: string,
  changes: Partial<Post> = {},
): Post =>
  post(report.post ?? "", report.author, endDate, {
    contentType: "report",
    unit: report.subjectUnitId,
    location: report.location,
    workflow,
    procedure: report.procedure,
    report: report.id,
    reportClientId: report.clientId,
    reportParentClientId: report.started?.parentClientId,
    reportTitle: report.title,
    reportActivities: report.answers?.length ?? 0,
    reportWorkflowName: workflowName,
    reportWorkflowId: workflow,
    reportStatus: report.status,
    ...changes,
  });
