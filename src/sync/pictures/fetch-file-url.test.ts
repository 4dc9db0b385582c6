/*
 * Puts addresses through AppCore_fetchFileUrl with a fake client and checks the address it gives
 * and the errors it reports.
 */
import { expect, test, vi } from "vitest";
import { AppCore_fetchFileUrl } from "./fetch-file-url.ts";

// The third column is the message to be reported; without it, nothing may be reported. Only the
// exact text "true" asks for a thumbnail, so "1" gets the full file.
test.each([
  ["https://host/api/files/f1", "f1 full"],
  ["https://host/api/files/f1?thumbnail=true", "f1 thumbnail"],
  ["https://host/api/files/f1?thumbnail=1", "f1 full"],
  ["https://host/a/api/files/f1", null],
  ["https://host/api/files/refused", null, "refused"],
  ["shared/images/a.svg", null, "Invalid URL"],
  [null, null],
])("%s is fetched from %s", async (url, expected, reported?: string) => {
  const reportError = vi.fn();
  const getFile = async (fileId: string, { thumbnail = false }: { thumbnail?: boolean }) => {
    if (fileId === "refused") throw new Error("refused");
    return `${fileId} ${thumbnail ? "thumbnail" : "full"}`;
  };
  expect(await AppCore_fetchFileUrl({ reportError, httpClient: { getFile } } as any, url)).toBe(expected);
  expect(reportError.mock.calls.map(([error]) => error.message)).toEqual(reported ? [reported] : []);
});
