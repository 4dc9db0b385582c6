import { categoryAxis, type GraphConfiguration, graphPoint } from "./configuration.ts";

/** The series behind a point, in place of the others. A chart that scrolls shows its beginning. */
export function SD_graphDrilldown(
  graph: GraphConfiguration,
  id: string | undefined,
): GraphConfiguration | undefined {
  const behind = graph.drilldown?.series?.find((series) => series.id === id);
  if (id === undefined || !behind) return undefined;
  const points = behind.data.map(graphPoint);
  const names = points.map(({ name }, index) => name ?? String(index + 1));
  const drilled = { ...graph, series: [behind], xAxis: { categories: names } };
  if (!graph["pelvard-meta"]?.scrollEnabled) return drilled;
  return atBeginning(drilled, Math.min(points.length - 1, windowWidth(graph)));
}

/** The chart as it was before, from its beginning if it scrolls. */
export function SD_graphDrillup(graph: GraphConfiguration): GraphConfiguration {
  if (!graph["pelvard-meta"]?.scrollEnabled) return graph;
  return atBeginning(graph, windowWidth(graph));
}

function windowWidth(graph: GraphConfiguration): number {
  const { min, max } = categoryAxis(graph);
  return min === undefined || max === undefined ? Number.POSITIVE_INFINITY : max - min;
}

function atBeginning(graph: GraphConfiguration, width: number): GraphConfiguration {
  return { ...graph, xAxis: { ...categoryAxis(graph), min: 0, max: width } };
}
