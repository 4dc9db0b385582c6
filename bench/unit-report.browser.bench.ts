/*
 * Times how long the page needs to answer a tap on a unit tile, with 100 units and with 2,000, and
 * reports the ratio of the two medians. Each measurement opens a new report, mounts the routed
 * page in an element of its own, scrolls until all tiles are drawn, taps the last one repeatedly
 * and takes the page down again. The device and the visit are set up once, before the first
 * measurement, and serve all three.
 */
import { createElement } from "react";
import { createRoot } from "react-dom/client";
import { test, vi } from "vitest";
import { cdp } from "vitest/browser";
import { Util_range } from "../src/base/util/collections.ts";
import { openDeviceWithShop, startVisit } from "../src/domain/visits/test-visit.ts";
import { flowOf, newUnitReport, openUnitReport } from "../src/domain/visits/unit-report/test-report.ts";
import { Routed } from "../src/pages/visits/unit-report/test-pages.tsx";
import { hashHistory } from "../src/router/history.ts";
import { median, reportRatio } from "./measure.ts";
import { shown } from "./shown-report.ts";

/** Milliseconds from a tap on a unit to the frame that shows the change, with so many units on the page. */
async function tapTime(count: number): Promise<number> {
  openUnitReport(7, flowOf(), newUnitReport(Util_range(1, count)));
  hashHistory.replace("/report/selectProduct");
  const place = document.body.appendChild(document.createElement("div"));
  place.style.cssText = "position: fixed; inset: 0";
  const root = createRoot(place);
  root.render(createElement(Routed));
  const tiles = () => place.querySelectorAll<HTMLElement>(".product-item");
  await shown(() => tiles().length > 0);
  // People have scrolled down to the last one.
  await shown(() => {
    // The check itself scrolls, and looks the tiles up anew, because the list grows while it is
    // being scrolled. It passes once all tiles are in the page.
    [...tiles()].at(-1)!.scrollIntoView();
    return tiles().length === count;
  });

  const last = [...tiles()].at(-1)!;
  const times: number[] = [];
  for (const _ of Util_range(1, 21)) {
    // Each tap starts just after a frame has begun, so that the samples do not differ by where in
    // a frame they happened to fall.
    await new Promise(requestAnimationFrame);
    // A tap turns the unit on or off in turn, so the wait is for a change from the value before,
    // not for a fixed one.
    const before = last.ariaPressed;
    const start = performance.now();
    last.click();
    await shown(() => last.ariaPressed !== before);
    // The attribute changes before the browser has painted; one more frame brings the drawing into
    // the time.
    await new Promise(requestAnimationFrame);
    times.push(performance.now() - start);
  }
  root.unmount();
  place.remove();
  return median(times);
}

test("a tap on a unit is answered about as fast among many", async () => {
  vi.spyOn(console, "log").mockImplementation(() => {}); // the runner fetches every record that is logged
  await openDeviceWithShop();
  await startVisit([{ id: 7, type: "report", options: { reportModes: ["issue"] } }]);
  await tapTime(100); // warm-up
  // Slows the processor to a quarter, after the warm-up, for both measured sizes alike.
  await cdp().send("Emulation.setCPUThrottlingRate", { rate: 4 });
  const few = await tapTime(100);
  const many = await tapTime(2000);
  await cdp().send("Emulation.setCPUThrottlingRate", { rate: 1 });
  // The log is silenced until here, so it has to be restored before the medians are printed.
  vi.restoreAllMocks();
  console.log("medians in ms", { few, many });
  reportRatio("a tap on a unit among 2,000 / among 100", many / few, 3);
});
