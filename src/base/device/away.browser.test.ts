/*
 * Follows a person into a camera and back, once through its answer and once through a touch on the
 * page, with a clock that the test moves by hand.
 */
import { afterEach, expect, test, vi } from "vitest";
import { Plat_isAway, whileAway } from "./away.ts";

afterEach(() => vi.useRealTimers());

const touchAfter = (milliseconds: number) => {
  vi.setSystemTime(Date.now() + milliseconds);
  document.body.dispatchEvent(new PointerEvent("pointerdown", { bubbles: true }));
};

test("people are away until the camera answers, or until they touch the page again", async () => {
  // Only the date is faked, so real timers keep running.
  vi.useFakeTimers({ toFake: ["Date"] });
  let answer = (_: string) => {};
  const taken = whileAway(() => new Promise<string>((resolve) => (answer = resolve)));
  expect(Plat_isAway()).toBe(true);
  touchAfter(300); // the second tap of two
  expect(Plat_isAway()).toBe(true);
  answer("photo");
  expect(await taken).toBe("photo");
  expect(Plat_isAway()).toBe(false);

  // This camera never answers, so only a touch more than a second after opening can end the visit.
  void whileAway(() => new Promise(() => {}));
  expect(Plat_isAway()).toBe(true);
  touchAfter(60_000);
  expect(Plat_isAway()).toBe(false);
});
