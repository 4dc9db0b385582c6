/*
 * Checks the functions that turn a server's chart into what is drawn: window, labels, colours,
 * drilling and scale. They take plain objects, so nothing is rendered here. Where a result is
 * again a configuration, readChart reads it first, and the expectations are about its points and
 * limits. Several tests share the towns chart, so a function that changed its input in place would
 * spoil the checks after it.
 */
import { expect, test } from "vitest";
import { readChart } from "./chart-model.ts";
import type { GraphConfiguration } from "./configuration.ts";
import { SD_graphDrilldown, SD_graphDrillup } from "./drilldown.ts";
import { addDefaultHighlightToGraph, SD_highlightClickedPoint, windowAround } from "./highlight.ts";
import { SD_percentChangeLabel } from "./percent-change.ts";
import { prepareGraph } from "./prepare-graph.ts";
import { chartScale } from "./scale.ts";

// With a window from 2 to 6 the length is 4 and half of it 2, so point 15 gets 15 - 2 = 13 to 15 +
// 4 - 2 - 1 = 16.
test.each([
  // highlighted, points, configured window, shown window
  [15, 30, {}, [10, 19]],
  [2, 30, {}, [0, 9]],
  [28, 30, {}, [21, 30]],
  [3, 5, {}, [0, 5]],
  [15, 30, { min: 0, max: 5 }, [10, 19]],
  [15, 30, { min: 2, max: 6 }, [13, 16]],
])("around point %i of %i the window %j moves to %j", (index, count, configured, [min, max]) => {
  expect(windowAround(index, count, configured)).toEqual({ min, max });
});

// The label belongs to the higher value: from 200 to 150 it stands over the 200. Equal values both
// carry it, and a rise from 0 has no percentage.
test.each([
  [200, 250, undefined, "+25.00%"],
  [200, 150, "-25.00%", undefined],
  [0, 0, "0.00%", "0.00%"],
  [0, 5, undefined, undefined],
])("from %i to %i the points are labelled %s and %s", (base, next, ...labels) => {
  // One point is a bare number and the other an object, as servers may mix both.
  const series = [{ data: [base] }, { data: [{ y: next }] }];
  const graph = { series, "pelvard-meta": { format: {} } };
  expect([base, next].map((y) => SD_percentChangeLabel(graph, 0, y)?.text)).toEqual(labels);
  expect(SD_percentChangeLabel({ series }, 0, next)).toBeUndefined();
});

const towns: GraphConfiguration = {
  chart: { type: "column" },
  xAxis: { categories: ["North", "East", "South"], min: 1, max: 2 },
  series: [{ data: [4, { y: 1200, drilldown: "east" }, 6] }],
  drilldown: { series: [{ id: "east", data: [["May", 3] as const, ["June", 9] as const] as any }] },
  "pelvard-meta": { scrollEnabled: true, format: { monetaryUnit: "£" }, opacity: 0.5 },
};
const colours = (graph: GraphConfiguration) => readChart(graph).series[0]!.points.map(({ color }) => color);

test("the place that the person looks at stands out, unless taps do that", () => {
  // South holds a bare 6, which is replaced by a point with its own colour; the others take the
  // first series colour with the opacity 0.5.
  const graph = prepareGraph(towns, "South");
  const usual = "rgba(124,181,236,0.5)";
  expect(colours(graph)).toEqual([usual, usual, "#FFCC00"]);
  expect(readChart(graph).series[0]!.points[1]!.value).toBe("£1,200");
  expect(colours(prepareGraph(towns, "West"))).toEqual([usual, usual, usual]);

  // The new settings replace the old ones whole, so the opacity is gone too and the plain colour
  // comes back as hex.
  const tapped = { ...towns, "pelvard-meta": { highlightOnClick: true } };
  expect(new Set(colours(prepareGraph(tapped, "South"))).size).toBe(1);
  expect(colours(SD_highlightClickedPoint(tapped, 0, 1))).toEqual(["#7cb5ec", "#FFCC00", "#7cb5ec"]);
  const plain = { series: towns.series! };
  expect(addDefaultHighlightToGraph(plain, "South")).toBe(plain);
});

test("an axis that names no limits shows every category", () => {
  // The nulls are dropped before the width is worked out. Drilling up then sets an endless width,
  // and the last category must still come out as 2.
  const xAxis = { categories: ["North", "East", "South"], min: null, max: null } as any;
  const graph = { ...towns, xAxis };
  for (const shown of [graph, SD_graphDrillup(graph)]) {
    expect(readChart(shown)).toMatchObject({ first: 0, last: 2 });
  }
});

test("what stands behind a point takes the chart's place, and gives it back", () => {
  const behind = readChart(SD_graphDrilldown(towns, "east")!);
  expect(behind).toMatchObject({ categories: ["May", "June"], first: 0, last: 1, series: [{}] });
  expect(behind.series[0]!.points.map(({ y }) => y)).toEqual([3, 9]);
  expect(SD_graphDrilldown(towns, "west")).toBeUndefined();
  // The window from 1 to 2 has the width 1, so going back shows 0 to 1.
  expect(readChart(SD_graphDrillup(towns))).toMatchObject({ first: 0, last: 1, canScroll: true });
});

// For 0 to 372 a quarter of the span is 93, which rounds up to steps of 100. A lone 0 has no span,
// so 1 is taken instead: a quarter is 0.25, and the step 0.5.
test.each([
  [
    [0, 372],
    [0, 100, 200, 300, 400],
  ],
  [
    [-3, 5],
    [-4, -2, 0, 2, 4, 6],
  ],
  [[0], [0, 0.5]],
  [
    [0.12, 0.31],
    [0.1, 0.15, 0.2, 0.25, 0.3, 0.35],
  ],
])("values %j have the scale %j", (values, ticks) => {
  const scale = chartScale(values);
  expect(scale.ticks).toEqual(ticks);
  expect(scale.share(ticks[0]!)).toBe(0);
  expect(scale.share(ticks.at(-1)!)).toBeCloseTo(1);
});
