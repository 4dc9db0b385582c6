import { isImageExtension } from "../../../base/files/file-types.ts";
import { Flow_fileIdOfName } from "../../../engine/answer-files.ts";
import type { ExtensibleFile, FlowAnswer } from "../../../engine/answer-model.ts";

/** Older answers are lists of file names. */
export type CameraAnswer = Extract<FlowAnswer, { type: "photo" | "extensible-files" }>;

export type NewFile = { fileId: string; extension: string | null };

/** The photos and videos of an answer, in the order in which they were added. */
export function capturedFiles(answer: CameraAnswer | null): ExtensibleFile[] {
  if (!answer?.value) return [];
  if (answer.type === "extensible-files") return answer.value;
  return answer.value.map((name) => ({ type: "PhotoFile", photo: Flow_fileIdOfName(name) }));
}

export function asCapturedFile({ fileId, extension }: NewFile): ExtensibleFile {
  return isImageExtension(extension ?? "")
    ? { type: "PhotoFile", photo: fileId }
    : { type: "VideoFile", video: fileId };
}

/** The drawing takes the place of an earlier one. */
export function withAnnotation(
  files: readonly ExtensibleFile[],
  photo: string,
  annotation: string,
): ExtensibleFile[] {
  return files.map((file) =>
    file.type === "PhotoFile" && file.photo === photo ? { ...file, annotation } : file,
  );
}
