/*
 * Checks when a report may start, with made-up quotas in place of the device's.
 */
import { expect, test } from "vitest";
import { Plat_hasSpaceForReport } from "./free-space.ts";

// The minimum itself is enough: 5 free bytes pass for a minimum of 5. A preferred minimum of 0
// counts as none, so 29,999,999 bytes still fail.
test.each([
  [29_999_999, undefined, false],
  [30_000_000, undefined, true],
  [29_999_999, 0, false],
  [5, 5, true],
  [4, 5, false],
])(
  "with %i bytes free and a preferred minimum of %s a report may start: %s",
  async (free, minimum, expected) => {
    // Used bytes are not zero, so the test fails if the granted total is taken for free space.
    const quota = async () => ({ usedBytes: 1000, grantedBytes: 1000 + free });
    expect(await Plat_hasSpaceForReport({ minSpaceForReport: minimum }, quota)).toBe(expected);
  },
);

test("a device that does not tell its space never holds up a report", async () => {
  expect(await Plat_hasSpaceForReport({}, () => Promise.reject(new Error("no")))).toBe(true);
});
