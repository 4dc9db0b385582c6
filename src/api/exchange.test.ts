/*
 * Checks that header names are lowered, values are trimmed, and only a line's first colon
 * separates name from value.
 */
import { expect, test } from "vitest";
import { Uplo_parseResponseHeaders } from "./exchange.ts";

test("reads an answer's header block", () => {
  const block = 'ETag: "abc"\r\nDate:  Thu, 01 Jan 2026 10:00:00 GMT \r\n';
  expect(Uplo_parseResponseHeaders(block)).toEqual({ etag: '"abc"', date: "Thu, 01 Jan 2026 10:00:00 GMT" });
  expect(Uplo_parseResponseHeaders("")).toEqual({});
});
