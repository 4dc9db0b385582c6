/*
 * Times the opening of a new report and the taps on its answers, for a report of 10 elements and
 * one of 500 in 20 sections. Each run shows a fresh report, waits until its first button exists,
 * taps through some lamps of the root section and closes it again. Short and long runs take turns
 * on a slowed CPU, and the ratios of their medians are reported separately for tapping and
 * opening.
 */
import { test, vi } from "vitest";
import { cdp } from "vitest/browser";
import { openDeviceWithRound } from "../src/domain/reports/test-reports.ts";
import type { FlowElement, FlowSection } from "../src/engine/model.ts";
import { section, step } from "../src/engine/test-flow.ts";
import { median, reportRatio } from "./measure.ts";
import { showNewReport, shown } from "./shown-report.ts";

const rounds = 15;
const choices = ["Red", "Green", "Blue"].map((label) => ({ id: label, label }));

const lamps = (prefix: string, count: number): FlowElement[] =>
  Array.from({ length: count }, (_, at) => ({
    id: `${prefix}-${at}`,
    type: "radio",
    label: `Lamp ${at}`,
    choices,
  }));

/** The root and 19 sections in it, of 25 elements each. */
const long = section("root", [
  step("root-step", [
    ...lamps("root", 25),
    ...Array.from({ length: 19 }, (_, at) =>
      section(`deck-${at}`, [step(`step-${at}`, lamps(`deck-${at}`, 25))]),
    ),
  ]),
]);
/**
 * Has the same ids root-0 to root-9 as the start of the long report, so the same taps fit both.
 */
const short = section("root", [step("root-step", lamps("root", 10))]);

/**
 * Looks the button up in the page at each call and gives undefined while it is not drawn, which
 * lets callers poll with it.
 */
const option = (at: number, choice: number) =>
  document.querySelectorAll<HTMLElement>(`#element-dom-id-root-${at} button`)[choice];

/** Opens a new report, and taps two options of each of some elements. Gives how long each took to show. */
async function fillIn(flow: FlowSection): Promise<{ opening: number; tap: number }> {
  let start = 0;
  // The clock is set in the callback, so whatever showNewReport does before calling it is not part
  // of the opening time.
  const close = await showNewReport(flow, () => {
    start = performance.now();
  });
  await shown(() => option(0, 0));
  const opening = performance.now() - start;

  const taps: number[] = [];
  // Taps 0 to 7 choose the first option of elements 0 to 7, and taps 8 to 15 the second option of
  // the same ones. Tap 9 thus turns element 1 from Red to Green, so each tap changes an answer.
  for (let tap = 0; tap < 16; tap++) {
    const tapped = () => option(tap % 8, tap < 8 ? 0 : 1)!;
    const before = performance.now();
    tapped().click();
    // The button is looked up anew, since a render may have replaced the one that was clicked.
    await shown(() => tapped().ariaPressed === "true" && tapped());
    // Waits for the next frame too, so that work which holds the frame back after the button has
    // changed counts as part of the tap.
    await new Promise(requestAnimationFrame);
    taps.push(performance.now() - before);
  }
  close();
  return { opening, tap: median(taps) };
}

test("a report of 500 elements in 20 sections answers and opens about as fast as one of 10", async () => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  await openDeviceWithRound();
  await cdp().send("Emulation.setCPUThrottlingRate", { rate: 4 });
  const times = {
    short: [] as Awaited<ReturnType<typeof fillIn>>[],
    long: [] as Awaited<ReturnType<typeof fillIn>>[],
  };
  for (let round = 0; round < rounds; round++) {
    times.short.push(await fillIn(short));
    times.long.push(await fillIn(long));
  }
  await cdp().send("Emulation.setCPUThrottlingRate", { rate: 1 });
  vi.restoreAllMocks();
  const of = (key: "tap" | "opening") => ({
    short: median(times.short.map((time) => time[key])),
    long: median(times.long.map((time) => time[key])),
  });
  const [tap, opening] = [of("tap"), of("opening")];
  console.log("medians in ms", { tap, opening });
  reportRatio("a tap in a report of 500 elements against one of 10", tap.long / tap.short, 3);
  reportRatio("opening a report of 500 elements against one of 10", opening.long / opening.short, 2);
});
