/*
 * Decides whether an answer is empty and which answer of an element is current, and builds, sorts
 * and strips answers. Answers are ordered by timestamp alone, so `Flow_buildAnswerBase` places a
 * new one after the newest known one, and `newestAnswers` can then pick it whatever the device's
 * clock says. The answers and lists passed in are left unchanged.
 */
import { Util_unreachable } from "../base/util/errors.ts";
import {
  type AnswerBase,
  type ExtensibleFile,
  FLOW_ANSWER_TYPES,
  type FlowAnswer,
  NO_UNITS_AVAILABLE,
} from "./answer-model.ts";

/**
 * Null, undefined and lists or texts of length zero are empty. False, the number 0 and a single
 * space are answers.
 */
export function Flow_isAnswerEmpty(answer: FlowAnswer | null | undefined): boolean {
  if (answer?.value == null) return true;
  switch (answer.type) {
    case "checkbox":
    case "dropdown":
    case "photo":
    case "image-select":
    case "files-select":
    case "extensible-files":
    case "reports":
    case "text-capture":
      return answer.value.length === 0;
    case "unit-select":
      // The marker for having no units to choose from is an answer in itself; only a list without
      // units is empty.
      return answer.value !== NO_UNITS_AVAILABLE && answer.value.length === 0;
    case "yes-no":
    case "radio":
    case "number":
    case "confirmation":
    case "signature":
    case "section":
    case "datetime":
      return false;
    default:
      return Util_unreachable(answer) ?? false;
  }
}

/**
 * Sorts a copy, because `sort` works in place. Equal times keep their given order, which agrees
 * with the choice that `newestAnswers` makes.
 */
export function Flow_sortAnswersNewestFirst(answers: FlowAnswer[]): FlowAnswer[] {
  return [...answers].sort((a, b) => b.timestamp.getTime() - a.timestamp.getTime());
}

/** Each element's current answer, found in one pass. Of answers with equal times the first given holds. */
export function newestAnswers(answers: FlowAnswer[]): Map<string, FlowAnswer> {
  const newest = new Map<string, FlowAnswer>();
  for (const answer of answers) {
    const known = newest.get(answer.element);
    if (!known || answer.timestamp > known.timestamp) newest.set(answer.element, answer);
  }
  return newest;
}

const answerTypes = new Set<string>(FLOW_ANSWER_TYPES);

/** The answer as it leaves the device: without what is kept only here. */
export function Flow_toWireAnswer(answer: FlowAnswer): FlowAnswer {
  // The fields of a type that is not listed are not known here, so picking some of them could lose
  // others; such an answer goes out as it is.
  if (!answerTypes.has(answer.type)) return answer;
  // Fields are picked by name, which leaves `uploadState` and `isJoined` behind. A new field
  // reaches the wire only once it is added both here and to the object below.
  const { type, id, element, latitude, longitude, report, timestamp, user, value, oldAnswer } = answer;
  const { automaticallyGenerated } = answer;
  return {
    type,
    id,
    element,
    latitude,
    longitude,
    report,
    timestamp,
    user,
    value,
    oldAnswer,
    automaticallyGenerated,
  } as FlowAnswer;
}

export function Flow_subTaskIdsOfAnswers(answers: readonly FlowAnswer[]): string[] {
  return [...new Set(answers.flatMap((answer) => (answer.type === "reports" ? (answer.value ?? []) : [])))];
}

/**
 * The flag counts for these two types only; on an answer of another type it is ignored.
 */
export function Flow_isAutomaticAnswer(answer: FlowAnswer): boolean {
  return (
    (answer.type === "datetime" || answer.type === "unit-select") && answer.automaticallyGenerated === true
  );
}

export function Flow_buildAnswerBase({
  createUUID,
  getCoordinates,
  element,
  reportId,
  userId,
  oldAnswer,
  now,
  newestKnown,
}: {
  createUUID: () => string;
  getCoordinates: () => { latitude: number | null; longitude: number | null };
  element: { id: string };
  reportId: string;
  userId: number;
  oldAnswer?: { id: string } | null;
  now: Date;
  /** The time of the report's newest answer, which may come from a colleague whose clock runs fast. */
  newestKnown?: Date | null;
}): AnswerBase {
  const { latitude, longitude } = getCoordinates();
  // Equal times count as behind too, because `newestAnswers` keeps the first of two equals. With
  // the newest answer at 12:00:05.000 and `now` at 12:00:01.000, the new one gets 12:00:05.001;
  // with `now` at 12:00:06.000 it keeps its own time.
  const isBehind = newestKnown && newestKnown >= now;
  return {
    id: createUUID(),
    element: element.id,
    latitude,
    longitude,
    report: reportId,
    timestamp: isBehind ? new Date(newestKnown.getTime() + 1) : now,
    user: userId,
    oldAnswer: oldAnswer?.id ?? null,
  };
}

export function Flow_extensibleFileId(file: ExtensibleFile): string {
  return file.type === "VideoFile" ? file.video : file.photo;
}

/**
 * A photo is matched by its own id and takes its annotation with it. The id of an annotation
 * matches nothing.
 */
export function Flow_removeExtensibleFile(files: ExtensibleFile[], fileId: string): ExtensibleFile[] {
  return files.filter((file) => Flow_extensibleFileId(file) !== fileId);
}
