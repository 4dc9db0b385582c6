/*
 * Measures how long a dropdown takes to open with 5,000 options compared with 100. Each opening
 * mounts a new dropdown, lets its closed state settle, clicks it and forces the layout of the
 * list, all synchronously, so no frame or timer gets into the time. Short and long openings are
 * made in pairs, and the median of the pairs' ratios is reported.
 */
import { createElement } from "react";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { test } from "vitest";
import { AppCore__ui__SearchableDropdown } from "../src/app-core/dropdown/searchable-dropdown.tsx";
import "../src/shared/register.ts";
import { median, reportRatio } from "./measure.ts";

const rounds = 60;

/** Milliseconds from the tap until the open list has been laid out. */
function openingTime(count: number): number {
  const options = Array.from({ length: count }, (_, id) => ({ id, label: `Unit ${id}`, tagline: "On site" }));
  const place = document.body.appendChild(document.createElement("div"));
  const root = createRoot(place);
  const props = { options, selectedValue: null, onChange: () => {}, language: "en-GB" };
  flushSync(() => root.render(createElement(AppCore__ui__SearchableDropdown, props)));
  // Reading the height makes the browser do the layout of the closed dropdown now, so that it is
  // not charged to the opening.
  void place.offsetHeight;
  const start = performance.now();
  // flushSync makes React render the open list before the next line looks for it.
  flushSync(() => place.querySelector<HTMLElement>("quelby-select-box")!.click());
  const list = place.querySelector<HTMLElement>(".AppCore__ui__SearchableDropdown__options")!;
  // This read does two things: it forces the layout that belongs to the measured time, and it is 0
  // if the list is not displayed.
  if (list.offsetHeight === 0) throw new Error("The list is not open");
  const time = performance.now() - start;
  root.unmount();
  place.remove();
  return time;
}

test("a long dropdown opens about as fast as a short one", () => {
  // Each against the one right before it: what else the machine does slows both.
  const times = Array.from({ length: rounds }, () => ({ short: openingTime(100), long: openingTime(5000) }));
  const [short, long] = [times.map((time) => time.short), times.map((time) => time.long)].map(median);
  console.log("medians in ms", { short, long });
  // Ratios are taken within pairs: 10 to 12 ms and, on a machine half as fast, 20 to 24 ms both
  // give 1.2.
  const ratio = median(times.map((time) => time.long / time.short));
  reportRatio("dropdown of 5,000 options against one of 100", ratio, 1.5);
});
