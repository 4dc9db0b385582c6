import { Util_setAt } from "../../../base/util/collections.ts";
import { type GraphConfiguration, graphPoint } from "./configuration.ts";

const highlighted = "#FFCC00";
const plain = "#7cb5ec";

/** Marks the place that the person looks at, and moves a window that can be scrolled there. */
export function addDefaultHighlightToGraph(graph: GraphConfiguration, place: string): GraphConfiguration {
  const { xAxis, series: [first, ...others] = [] } = graph;
  if (Array.isArray(xAxis) || !xAxis?.categories || !first) return graph;
  const index = xAxis.categories.indexOf(place);
  if (index === -1) return graph;
  const y = first.data[index];
  const data = typeof y === "number" ? Util_setAt(first.data, index, { y, color: highlighted }) : first.data;
  return {
    ...graph,
    series: [{ ...first, data }, ...others],
    xAxis: graph["pelvard-meta"]?.scrollEnabled
      ? { ...xAxis, ...windowAround(index, data.length, xAxis) }
      : xAxis,
  };
}

type Window = { min: number; max: number };

/** As many points as the chart shows at a time, with this one in their middle where that is possible. */
export function windowAround(index: number, count: number, { min, max }: Partial<Window>): Window {
  const length = min && max ? max - min : 10;
  const half = Math.floor(length / 2);
  const low = Math.max(0, index - half);
  const high = Math.min(count, index + length - half - 1);
  if (low === 0) return { min: 0, max: high === count ? count : length - 1 };
  return high === count ? { min: count - length + 1, max: count } : { min: low, max: high };
}

/** The tapped point stands out from the others of its series. */
export function SD_highlightClickedPoint(
  graph: GraphConfiguration,
  seriesIndex: number,
  index: number,
): GraphConfiguration {
  const series = graph.series!;
  const data = series[seriesIndex]!.data.map((datum, at) => ({
    ...graphPoint(datum),
    color: at === index ? highlighted : plain,
  }));
  return { ...graph, series: Util_setAt(series, seriesIndex, { ...series[seriesIndex]!, data }) };
}
