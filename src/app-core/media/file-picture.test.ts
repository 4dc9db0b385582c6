/*
 * Checks that a known extension beats the type, as with photo.jpg, that the type decides
 * otherwise, and that kinds without an icon get the general one.
 */
import { expect, test } from "vitest";
import { filePicture } from "./file-picture.ts";

test.each([
  ["Report.PDF", undefined, "res/file-pdf.svg"],
  ["notes", "application/pdf", "res/file-pdf.svg"],
  ["notes", undefined, "res/report-icon.svg"],
  ["data.exe", "text/csv", "res/file-csv.svg"],
  ["photo.jpg", "application/pdf", "res/report-icon.svg"],
  ["clip", "video/mp4", "res/report-icon.svg"],
])("the icon of %s of type %s is %s", (fileName, mimeType, picture) => {
  expect(filePicture(fileName, mimeType)).toBe(picture);
});
