/*
 * Checks the progress of a file sent in parts.
 */
import { expect, test } from "vitest";
import { Uplo_uploadedBytes } from "./upload-client.ts";

// Part 2 gives 2 × 10,485,760 + 3,000,000; part 3 would pass the file's size and is capped.
test.each([
  [0, 5_000_000, 1_000_000, 1_000_000],
  [2, 25_000_000, 3_000_000, 23_971_520],
  [3, 25_000_000, undefined, 25_000_000],
])("part %i of a file of %i bytes", (part, size, sent, expected) => {
  expect(Uplo_uploadedBytes(part, size, sent)).toBe(expected);
});
