/*
 * Offers small builders that fill in the repetitive fields of demo records, from workflow steps
 * and statuses to units, files, posts and comments. They are pure apart from the times that come
 * from at, and each returns a new record. Ids are derived where possible: workflow 3 gets the
 * statuses 30, 31 and 32, and the label "Not at all" becomes the choice "not-at-all". Labels that
 * differ only in case or punctuation can therefore end up with the same id.
 */
import type { ConditionalRoute, FlowElement, FlowStep } from "../../src/workflows/engine/model.ts";
import { fileAddress } from "../areas/file-address.ts";
import type { AnyRecord, Comment, FileRecord, Post, Report, ReportStatus, Workflow } from "../records.ts";
import { at } from "./days.ts";

/** Short ways to write what many demo records have in common. */

export const step = (
  id: string,
  label: string,
  elements: FlowElement[],
  conditionalRoutes: ConditionalRoute[] = [],
  defaultRoute = "Step.NextStep",
): FlowStep => ({ id, label, elements, conditionalRoutes, defaultRoute });

/**
 * Covers one of the two answers; the other one is left to the step's further routes and its
 * defaultRoute.
 */
export const ifAnswered = (elementId: string, equalTo: "yes" | "no", routeTo: string): ConditionalRoute => ({
  elementId,
  condition: { type: "YesNoRouteCondition", equalTo },
  routeTo,
});

/**
 * Pass this as defaultRoute to a step that must not lead on to the one after it, as the fallback
 * Step.NextStep would.
 */
export const endOfSection = "Step.EndOfSection";

/** Choices named by their labels. */
export const choices = (...labels: string[]) =>
  labels.map((label) => ({ id: label.toLowerCase().replace(/\W+/g, "-"), label }));

/** A workflow can only be started when it has an active status to start with. */
export const statusesOf = (workflows: Workflow[]): ReportStatus[] =>
  workflows.flatMap(({ id: workflowId }) =>
    ["New", "Being looked at", "Closed"].map((name, index) => ({
      id: workflowId * 10 + index,
      workflowId,
      name,
      isActive: true,
      isDefault: index === 0,
    })),
  );

/** Each unit names the one that it belongs to; the way down follows from that. */
export function withFamily(units: (AnyRecord & { parent?: number })[]): AnyRecord[] {
  // Parent is taken out of the record and becomes a list of one, or an empty list when it is
  // missing or 0. Only direct children are listed: with unit 2 under 1 and unit 3 under 2, unit 1
  // gets [2] and unit 2 gets [3]. Version and isDeleted come after the spread, so they replace
  // whatever the unit brought along.
  return units.map(({ parent, ...unit }) => ({
    ...unit,
    version: 1,
    isDeleted: false,
    parents: parent ? [parent] : [],
    children: units.filter((other) => other.parent === unit.id).map(({ id }) => id),
  }));
}

/**
 * The size is counted in UTF-8 bytes, which is more than text.length as soon as a character lies
 * outside ASCII.
 */
export const drawing = (fileId: string, text: string): FileRecord => ({
  fileId,
  fileName: `${fileId}.svg`,
  extension: ".svg",
  mimeType: "image/svg+xml",
  fileSizeInBytes: Buffer.byteLength(text),
  createdAt: at(-60, "09:00"),
  status: "complete",
  text,
});

/**
 * A new post counts as last modified by its creator at the time of creation; fields are spread
 * last and can replace any of these defaults.
 */
export const post = (
  id: string,
  createdBy: number,
  createdAt: string,
  fields: Partial<Post> & Pick<Post, "contentType">,
): Post => ({
  id,
  createdAt,
  createdBy,
  lastModifiedAt: createdAt,
  lastModifiedBy: createdBy,
  lastModifiedType: "created",
  isDeleted: false,
  ...fields,
});

/**
 * The size is a fixed figure and is not read from the file that fileId names.
 */
export const photo = (fileId: string, title: string) => ({
  contentType: "photo" as const,
  title,
  url: fileAddress(fileId),
  thumbnail: `${fileAddress(fileId)}?thumbnail=true`,
  fileSizeInBytes: 184_000,
});

/**
 * The plain text is wrapped as one block with a single child, because a comment's text is a list
 * of blocks.
 */
export const comment = (
  id: string,
  postId: string,
  createdBy: number,
  createdAt: string,
  text: string,
): Comment => ({
  id,
  post: postId,
  text: [{ children: [{ text }] }],
  createdAt,
  createdBy,
  lastModifiedAt: createdAt,
  lastModifiedBy: createdBy,
  isDeleted: false,
});

/** The timeline entry of a finished report. */
export const reportPost = (report: Report, workflow: string): Post =>
  post(report.post ?? "", report.author, report.endDate ?? report.startDate, {
    contentType: "report",
    unit: report.subjectUnitId,
    location: report.location,
    workflow: report.workflow,
    procedure: report.procedure,
    report: report.id,
    reportClientId: report.clientId,
    reportTitle: report.title,
    reportActivities: report.answers?.length ?? 0,
    reportWorkflowName: workflow,
    reportWorkflowId: report.workflow,
    reportStatus: report.status,
  });
