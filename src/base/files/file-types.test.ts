/*
 * Checks how names, addresses and MIME types become accepted extensions, and how extensions become
 * MIME types. Misfits end differently: a name without an accepted extension throws, an unknown
 * subtype gives undefined, and an unknown extension gives the general binary type.
 */
import { expect, test } from "vitest";
import {
  allowedFileExtensions,
  extensionFromMimeType,
  extensionFromSubtype,
  extensionFromUrl,
  isUnrecognisedExtension,
} from "./file-types.ts";
import { Util_mimeTypeFromExtension } from "./mime-types.ts";

test.each([
  ["report.PDF", ".pdf"],
  ["site.plan.docx", ".docx"],
  ["https://files.test/a/photo.jpg?v2_1", ".jpg"],
])("%s has the extension %s", (name, extension) => {
  expect(extensionFromUrl(name)).toBe(extension);
});

// In the first name "=" is no word character, so the pattern finds no ending and the error carries
// an empty extension. ".exe" is found, but isn't on the list.
test.each([
  ["photo.jpg?size=2", ""],
  ["README", ""],
  ["setup.EXE", ".exe"],
])("%s is refused", (filename, extension) => {
  let failure: unknown;
  try {
    extensionFromUrl(filename);
  } catch (error) {
    failure = error;
  }
  expect(isUnrecognisedExtension(failure)).toBe(true);
  expect(failure).toMatchObject({
    filename,
    extension,
    message: `File ${filename} with extension ${extension} is unrecognised`,
  });
});

// Case counts here: "JPEG" isn't lowered before the lookup. "mpeg" and "plain" fail because the
// subtype itself has to be an accepted extension.
test.each([
  ["image/svg+xml", ".svg"],
  ["video/quicktime", ".mov"],
  ["image/jpeg", ".jpeg"],
  ["image/JPEG", undefined],
  ["audio/mpeg", undefined],
  ["text/plain", undefined],
])("files of type %s get the extension %s", (mimeType, extension) => {
  expect(extensionFromMimeType(mimeType)).toBe(extension);
});

test("no subtype, no extension", () => {
  expect(extensionFromSubtype(null)).toBeUndefined();
});

// The table is held in a Map, so "constructor" finds no inherited property.
test.each([
  [".zip", "application/x-zip-compressed"],
  [".AAC", "audio/aac"],
  [".aac", "application/octet-stream"],
  [".gif", "image/gif"],
  [".ogg", "application/octet-stream"],
  ["pdf", "application/octet-stream"],
  ["constructor", "application/octet-stream"],
])("%s has the MIME type %s", (extension, mimeType) => {
  expect(Util_mimeTypeFromExtension(extension)).toBe(mimeType);
});

test("all accepted extensions but three have a MIME type of their own", () => {
  const unknown = allowedFileExtensions.filter(
    (extension) => Util_mimeTypeFromExtension(extension) === "application/octet-stream",
  );
  expect(allowedFileExtensions).toHaveLength(24);
  expect(unknown).toEqual([".ogg", ".webm", ".svg"]);
});
