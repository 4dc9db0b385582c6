/*
 * Checks when the relative time element redraws, not only what it says. Fake timers fix the clock
 * at a known instant, place puts an element at a chosen distance from it, and the tests then move
 * the clock and read the phrase or count the draws.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Util_day, Util_hour, Util_minute } from "../base/util/time.ts";
import type { RelativeTime } from "./quelby-relative-time.ts";
import { Shared_registerElements } from "./register.ts";

beforeEach(() => {
  Shared_registerElements();
  vi.useFakeTimers({ now: new Date("2022-02-10T12:00Z") });
});

afterEach(() => {
  vi.useRealTimers();
  document.body.innerHTML = "";
});

function place(millisecondsAhead: number) {
  const element = document.createElement("quelby-relative-time") as RelativeTime;
  element.setAttribute("time", new Date(Date.now() + millisecondsAhead).toISOString());
  document.body.append(element);
  // The spy is set after the element is appended, so the first draw is not counted. The element's
  // callbacks look up draw when they run and so reach the spy.
  const draw = vi.spyOn(element, "draw");
  return { element, draw, phrase: () => element.shadowRoot!.getElementById("label")?.textContent };
}

test("the phrase changes at its moment and rests in between", () => {
  const { draw, phrase, element } = place(Util_minute);
  expect(phrase()).toBe("in 1 minute");
  vi.advanceTimersByTime(1);
  expect(phrase()).toBe("in less than a minute");
  vi.advanceTimersByTime(49_000);
  expect(draw).toHaveBeenCalledOnce();
  element.remove();
  vi.advanceTimersByTime(5 * Util_minute);
  expect(draw).toHaveBeenCalledOnce();
  document.body.append(element);
  // The clock stands 349.001 seconds after the start and the target at 60, so 289.001 seconds have
  // passed, which is 4 whole minutes.
  expect(phrase()).toBe("4 minutes ago");
});

test("the phrase is right again when the device has slept, which holds up its timer", () => {
  const { draw, phrase, element } = place(5 * Util_hour);
  const wake = () => document.dispatchEvent(new Event("visibilitychange"));
  // Moves the clock without running timers, as a sleeping device does.
  vi.setSystemTime(Date.now() + 3 * Util_hour);
  wake();
  expect(phrase()).toBe("in 2 hours");
  vi.advanceTimersByTime(1);
  expect(phrase()).toBe("in 1 hour");
  element.remove();
  draw.mockClear();
  wake();
  expect(draw).not.toHaveBeenCalled();
});

test("a far time waits longer than one timer can", () => {
  const { draw, phrase } = place(40 * Util_day);
  // A delay too long for one timer would already have fired by now.
  vi.advanceTimersByTime(2000);
  expect(draw).not.toHaveBeenCalled();
  expect(phrase()).toBe("22 Mar 2022");
  vi.advanceTimersByTime(26 * Util_day);
  expect(phrase()).toBe("in 13 days");
});

test("without a time it shows nothing, and a faked now stands still", () => {
  const { element, phrase } = place(0);
  element.setAttribute("fake-now", "2022-02-12T12:00:00Z");
  expect(phrase()).toBe("2 days ago");
  element.removeAttribute("time");
  expect(phrase()).toBeUndefined();
});
