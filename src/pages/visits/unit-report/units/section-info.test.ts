/*
 * Checks how sectionInfo words dates near and far, and that it leaves codes, lists and plain text
 * alone.
 */
import { expect, test, vi } from "vitest";
import { sectionInfo } from "./section-info.ts";

test("the notes on a section tell dates as people do, and leave the rest as it stands", () => {
  // Months count from 0, so this is Tuesday 17 March 2026: the 20th is the coming Friday, the 13th
  // the one before.
  vi.useFakeTimers({ now: new Date(2026, 2, 17, 9) });
  const info = {
    Checked: "2026-03-16",
    Next: "2026-03-20T14:30",
    Last: "2026-03-13",
    Built: "2019-05-02",
    Code: "2024",
    Sizes: [1, 2],
  };
  expect(sectionInfo(JSON.stringify(info)).map(({ value }) => value)).toEqual([
    "Yesterday",
    "Friday at 14:30",
    "last Friday",
    "2/5/2019",
    "2024",
    "[1,2]",
  ]);
  vi.useRealTimers();
  expect(sectionInfo("Ask Jo")).toEqual([{ value: "Ask Jo" }]);
});
