/*
 * Turns the stored reports that are not yet uploaded into bodies for the server. Reports, files,
 * events and forms are read once; then each report in turn gets its present calendar event, is
 * converted, and is joined with its post. The conversion replaces file numbers by file names, for
 * which it must know which form questions hold pictures. An error in one report is logged and the
 * loop goes on, while a failed read at the start rejects the whole call.
 */
import type { Logger } from "../../base/log/logger.ts";
import type { ExhaustiveAnswer } from "../../engine/exhaustive-answers.ts";
import {
  IDB_calendarEventsReadAll,
  IDB_filesReadAll,
  IDB_formsReadAllIncludingDeleted,
  IDB_reportsReadAll,
} from "../../storage/legacy-db/repositories.ts";
import { posts } from "../../storage/main-db/main-db.ts";
import type { FormQuestion } from "../../storage/rows/form.ts";
import { Post_reportPostToServer, type ServerPost } from "../posts/server-post.ts";
import { Flow_isHeldBack } from "../reports/held-back.ts";
import { type ReportWithEvent, withPresentEvent } from "./report-event.ts";

/** The body of "v2.reports.add". */
type ReportUpload = {
  clientId: string;
  createPost: boolean;
  event?: number;
  post?: ServerPost;
  [field: string]: any;
};

/**
 * The two halves differ: `reportToSend` has file names and the bare event number, `reportToSave`
 * is the stored report with its file numbers and the whole event that was found.
 */
export type PreparedReport = { reportToSend: ReportUpload; reportToSave: ReportWithEvent };

/** Every stored report that the server lacks, as it is sent. One that cannot be prepared is left out. */
export async function Rpts_prepareReportsForUpload(logger: Logger): Promise<PreparedReport[]> {
  logger.log("preparing reports for upload");
  // Deleted forms are read too, because a report can still hold answers to their questions.
  const [reports, files, events, forms] = await Promise.all([
    IDB_reportsReadAll(),
    IDB_filesReadAll(),
    IDB_calendarEventsReadAll(),
    IDB_formsReadAllIncludingDeleted(),
  ]);
  const names: FileNames = new Map(files.map(({ fileId, fileName }) => [fileId, fileName]));
  // Gives keys such as "1/11" for question 11 of form 1.
  const pictures = forms.flatMap(({ id, questions }) =>
    questions.filter(isPictureQuestion).map((question) => nameOfQuestion(id, question.id)),
  );

  const prepared: PreparedReport[] = [];
  for (const stored of reports as ReportWithEvent[]) {
    const { clientId } = stored;
    const extra = { reportClientId: clientId };
    try {
      if (stored.uploaded) continue;
      if (await Flow_isHeldBack(clientId ?? "")) {
        logger.log("report is still being filled in", extra);
        continue;
      }
      const reportToSave = withPresentEvent(stored, events);
      // The order matters: `toUpload` sets `createPost` to false, and the result of `reportPost`
      // has to overwrite it.
      const reportToSend = {
        ...toUpload(reportToSave, names, pictures),
        ...(await reportPost(clientId!, logger)),
      };
      // Without an event number the report is still prepared; the body then has no `event` key.
      if (reportToSend.event === undefined) logger.log("missing calendar event", extra);
      prepared.push({ reportToSend, reportToSave });
      logger.log("prepared report for upload", extra);
    } catch (error) {
      logger.error(error, extra);
    }
  }
  logger.log("prepared reports for upload", { count: prepared.length, outOf: reports.length });
  return prepared;
}

/**
 * Answers to both types are file numbers on the device.
 */
const isPictureQuestion = ({ type }: FormQuestion) => type === "image" || type === "signature";

/** Each form counts its own questions. */
const nameOfQuestion = (form: number | undefined, question: number | undefined) => `${form}/${question}`;

type FileNames = Map<number | undefined, string>;

/**
 * Throws if the report has no action list, which the caller's catch turns into leaving that report
 * out.
 */
function toUpload(report: ReportWithEvent, names: FileNames, known: readonly string[]): ReportUpload {
  const { actionList, reportedActions } = report.reportedActionList;
  // A new set for each report, so the picture questions that one report reveals do not affect how
  // the others are read.
  const pictures = new Set([...known, ...photographed(report.answers ?? [])]);
  return {
    clientId: report.clientId!,
    parentClientId: report.parentClientId,
    createPost: false,
    scheduledInstance: report.scheduledInstance,
    location: report.location,
    subjectUnitId: report.subjectUnitId,
    subjectUnitVersion: report.subjectUnitVersion,
    ...(report.event?.onlineId != null && { event: report.event.onlineId }),
    startDate: report.startDate,
    endDate: report.endDate,
    coordinates: report.coordinates,
    answers: (report.answers ?? []).map((answer: any) => withPhotoNames(answer, names)),
    teamDoneFor: report.teamDoneFor,
    workflowVersion: report.workflowVersion,
    flowUnitIds: report.flowUnitIds,
    reportedActionList: {
      actionList,
      reportedActions: reportedActions.filter(Boolean).map((action: any) => ({
        ...action,
        reportResults: action.reportResults.map((result: any) => withFileNames(result, names, pictures)),
      })),
    },
    ...(report.title && { title: report.title }),
  };
}

/** The questions that the report itself answers with pictures: their forms may have lost them since. */
function photographed(answers: readonly ExhaustiveAnswer[]): string[] {
  // An answer with pending photos for question 12 of form 3 gives "3/12". Photos without a form in
  // their `activityIds` add nothing.
  return answers.flatMap(({ value, activityIds }) =>
    value.type === "pendingPhotos" && activityIds?.form
      ? [nameOfQuestion(activityIds.form.id, activityIds.form.question)]
      : [],
  );
}

/** The device knows files by number, the server by name. A picture without a name was never kept. */
const namesOf = (fileIds: number[] | undefined, names: FileNames): string[] =>
  (fileIds ?? []).flatMap((id) => names.get(id) || []);

/**
 * The type changes along with the value, from file numbers to names: [9, 1] becomes ["one.png"]
 * when file 1 has that name and file 9 has none. Other answers pass through as they are.
 */
function withPhotoNames(answer: any, names: FileNames): any {
  const { value } = answer;
  if (value?.type !== "pendingPhotos") return answer;
  return { ...answer, value: { type: "photos", value: namesOf(value.value, names) } };
}

/**
 * `named` gives each issue or fix a list of images, an empty one if it had none. A fix is added
 * just where the entry has one.
 */
function withFileNames(result: any, names: FileNames, pictures: Set<string>): any {
  const named = (part: any) => ({ ...part, images: namesOf(part.images, names) });
  switch (result.type) {
    case "location-issue":
    case "unit-issue":
      return {
        ...result,
        results: result.results.map(({ issue, fix }: any) => ({
          issue: named(issue),
          ...(fix && { fix: named(fix) }),
        })),
      };
    // A form entry holds one file number, not a list. If the file has no name the answer becomes
    // an empty string, so the entry itself stays among the results. Questions that are not
    // pictures keep their answer, even when it equals a file number.
    case "location-form":
    case "unit-form":
      return {
        ...result,
        results: result.results.map((entry: any) =>
          pictures.has(nameOfQuestion(result.form, entry.question))
            ? { ...entry, answer: names.get(entry.answer) ?? "" }
            : entry,
        ),
      };
    default:
      return result;
  }
}

/** The report's entry on the timelines goes along; without one the server makes it. */
async function reportPost(
  reportClientId: string,
  logger: Logger,
): Promise<Pick<ReportUpload, "createPost" | "post">> {
  try {
    const stored = await posts().where({ reportClientId }).first();
    if (stored) {
      const post = Post_reportPostToServer(stored);
      logger.log("found report post", { postId: stored.id });
      return { createPost: false, post };
    }
  } catch (error) {
    // A failed lookup or conversion is treated like a missing post: the report still goes, and
    // asks for a post to be created.
    logger.error(error, { reportClientId });
  }
  logger.log("failed to find report post", { reportClientId });
  return { createPost: true };
}
