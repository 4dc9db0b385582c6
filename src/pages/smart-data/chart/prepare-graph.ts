import type { GraphConfiguration } from "./configuration.ts";
import { addDefaultHighlightToGraph } from "./highlight.ts";

/** What the series are drawn in when the chart names no colours: hex, six digits. */
const colours = ["#7cb5ec", "#3f4a7a", "#e0822f", "#4f9d5d", "#a4679b", "#8b6a4f", "#c9a227", "#2f8f8b"];

/** The server's chart with its extra settings applied. The place that the person looks at may stand out. */
export function prepareGraph(graph: GraphConfiguration, place: string): GraphConfiguration {
  const { highlightOnClick, opacity, format } = graph["pelvard-meta"] ?? {};
  const isMarked = graph["pelvard-meta"] && !highlightOnClick;
  return {
    ...(isMarked ? addDefaultHighlightToGraph(graph, place) : graph),
    colors: opacity ? colours.map((colour) => withOpacity(colour, opacity)) : (graph.colors ?? colours),
    tooltip: format?.monetaryUnit ? { ...graph.tooltip, valuePrefix: format.monetaryUnit } : graph.tooltip,
  };
}

function withOpacity(colour: string, opacity: number): string {
  const parts = [1, 3, 5].map((at) => Number.parseInt(colour.slice(at, at + 2), 16));
  return `rgba(${parts.join(",")},${opacity})`;
}
