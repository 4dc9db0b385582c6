/*
 * Runs both size formatters over one table of byte counts, then once more for a German user. The
 * formatters read the locale from the user in the shared store, so the second test sets one and
 * logs out at its end.
 */
import { expect, test } from "vitest";
import { DS_setData } from "../../base/store/data-store.ts";
import { AppCore_formatBytes, UI_formatFileSize } from "./file-sizes.ts";

// 1250 gives exactly 1.25, a tie that toPrecision rounds up to 1.3, while 1.15 is stored slightly
// lower and becomes 1.1.
test.each([
  [0, "0 B", "0 BYTES"],
  [999, "999 B", "999 BYTES"],
  [1000, "1000 B", "1 KB"],
  [1001, "1.0 KB", "1 KB"],
  [1250, "1.3 KB", "1 KB"],
  [1150, "1.1 KB", "1 KB"],
  [1999, "2.0 KB", "1 KB"],
  [9999, "10 KB", "9 KB"],
  [99_999, "100 KB", "99 KB"],
  [123_456, "123 KB", "123 KB"],
  [999_999, "1000 KB", "999 KB"],
  [1_000_000, "1.0 MB", "1.0 MB"],
  [5_242_880, "5.2 MB", "5.2 MB"],
  [104_857_600, "105 MB", "104.9 MB"],
  [1_000_000_000, "1.0 GB", "1.0 GB"],
  [1_550_000_000, "1.6 GB", "1.6 GB"],
])("%i bytes are %s, or at length %s", (bytes, short, long) => {
  expect(UI_formatFileSize(bytes)).toBe(short);
  expect(AppCore_formatBytes(bytes)).toBe(long);
});

test("a size has the decimal mark of the person's locale", () => {
  DS_setData("LoginDataReset", () => ({ user: { id: 1, language: "de-DE", locale: "de-DE" } }));
  expect([UI_formatFileSize(5_242_880), AppCore_formatBytes(104_857_600)]).toEqual(["5,2 MB", "104,9 MB"]);
  DS_setData("LoggedOut", () => ({ user: null }));
});
