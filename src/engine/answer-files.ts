/*
 * Collects the ids of the files that answers hold, and converts between file ids and file names.
 * Photo and signature answers hold names, which are cut down to ids, while the other kinds with
 * files hold ids already. Sets drop repeated ids and keep the order of first occurrence.
 */
import { Util_unreachable } from "../base/util/errors.ts";
import type { ExtensibleFile, FlowAnswer } from "./answer-model.ts";
import { Flow_isAnswerEmpty } from "./answers.ts";

/** The extension includes its point. */
export function Flow_fileName(fileId: string, extension: string): string {
  return fileId + extension;
}

/**
 * Cuts at the first point, so `p.old.jpg` gives `p`. An id must not contain a point itself.
 */
export function Flow_fileIdOfName(fileName: string): string {
  return fileName.split(".", 1)[0]!;
}

/** The files that the answers refer to, in order of first reference. */
export function Flow_answerFileIds(answers: FlowAnswer[]): string[] {
  return [...new Set(answers.flatMap((answer) => (Flow_isAnswerEmpty(answer) ? [] : fileIdsOf(answer))))];
}

export function Flow_filesSelectIds(answers: FlowAnswer[]): string[] {
  return [
    ...new Set(answers.flatMap((answer) => (answer.type === "files-select" ? (answer.value ?? []) : []))),
  ];
}

function fileIdsOf(answer: FlowAnswer): string[] {
  // `Flow_isAnswerEmpty` is no type guard, so the compiler needs this check to rule out null
  // below.
  if (answer.value === null) return [];
  switch (answer.type) {
    case "extensible-files":
      return answer.value.flatMap(partsOf);
    case "files-select":
      return answer.value;
    case "photo":
      return answer.value.map(Flow_fileIdOfName);
    case "signature":
      return [Flow_fileIdOfName(answer.value)];
    case "confirmation":
    case "yes-no":
    case "number":
    case "radio":
    case "checkbox":
    case "image-select":
    case "dropdown":
    case "text-capture":
    case "section":
    case "datetime":
    case "unit-select":
    case "reports":
      return [];
    default:
      return Util_unreachable(answer) ?? [];
  }
}

/**
 * An annotation is a file of its own and comes right after its photo.
 */
function partsOf(file: ExtensibleFile): string[] {
  if (file.type === "VideoFile") return [file.video];
  return file.annotation ? [file.photo, file.annotation] : [file.photo];
}
