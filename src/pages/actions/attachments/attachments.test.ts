/*
 * Checks how files are gathered from an action's answers, and how their details are then fetched.
 * The first test uses plain values; the second replaces the HTTP client with a function whose
 * outcome depends on the file's id.
 */
import { expect, test } from "vitest";
import { HttpError } from "../../../api/http-error.ts";
import { Actn_answerExtensibleFiles, Actn_answerFileIds } from "../../../domain/actions/answer-files.ts";
import type { ReportAnswerValue } from "../../../engine/report-answer-value.ts";
import type { FileMeta } from "../../../storage/rows/file-meta.ts";
import { fetchAttachments } from "./fetch-attachments.ts";

test("the files of answers, in their order, by id", () => {
  const video = { type: "VideoFile", video: "v" } as const;
  const photo = { type: "PhotoFile", photo: "p", annotation: "a" } as const;
  // Each kind of value appears among others, to show what is passed over. In the expected ids
  // "one.min.jpg" becomes "one", the empty photo is left out, and "plan" stays twice because
  // duplicates are kept.
  const values: ReportAnswerValue[] = [
    { type: "string", value: "Fixed" },
    { type: "files", value: ["plan", "list"] },
    { type: "extensible-files", value: [video] },
    { type: "photos", value: ["one.min.jpg", "two", ""] },
    { type: "files", value: ["plan"] },
    { type: "extensible-files", value: [photo] },
  ];
  const answers = values.map((value) => ({ value }));
  expect(Actn_answerFileIds(answers)).toEqual(["plan", "list", "one", "two", "plan"]);
  expect(Actn_answerExtensibleFiles(answers)).toEqual([video, photo]);
});

// The status code decides: a 404 still gives a document, with status "started", while a 500
// rejects the whole fetch, even though "plan" was answered well.
test("a file that is still on its way is listed, and one about which nothing can be learnt fails them all", async () => {
  const getFileMeta = async (fileId: string) => {
    if (fileId === "late") throw new HttpError("File does not exist", 404);
    if (fileId === "broken") throw new HttpError("Out of order", 500);
    return { fileId, status: "complete" } as FileMeta;
  };
  const deps = { httpClient: { getFileMeta } };
  const { documents } = await fetchAttachments(deps, ["plan", "late"]);
  expect(documents.map(({ fileId, status }) => [fileId, status])).toEqual([
    ["plan", "complete"],
    ["late", "started"],
  ]);
  await expect(fetchAttachments(deps, ["plan", "broken"])).rejects.toThrow("Out of order");
});
