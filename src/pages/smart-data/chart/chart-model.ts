/*
 * Turns the server's graph configuration into a plain Chart that the drawing code can use without
 * further checks. readChart settles the defaults, the colours and the readable values, and gives
 * every series the same number of points, so that one index means the same category everywhere.
 * kindOf reduces the many type names to three ways of drawing a series.
 */
import { User_locale } from "../../../session/user.ts";
import { categoryAxis, type GraphConfiguration, graphPoint, withoutNulls } from "./configuration.ts";
import { type ChangeLabel, SD_percentChangeLabel } from "./percent-change.ts";

type ChartPoint = {
  /**
   * Null means that there is no value here, which is different from 0: the readable value is then
   * empty, while 0 is written out.
   */
  y: number | null;
  /** The value as people read it. */
  value: string;
  /**
   * Always decided per point, since a pie colours its slices one by one.
   */
  color: string;
  change?: ChangeLabel;
  drilldown?: string;
};

export type ChartSeries = {
  name: string;
  kind: "column" | "line" | "area";
  color: string;
  points: ChartPoint[];
};

export type Chart = {
  kind: "plot" | "bar" | "pie";
  categories: string[];
  series: ChartSeries[];
  /** The categories that fit on the screen at a time. */
  first: number;
  /**
   * Inclusive, like first. Without any points it is -1, so a loop from first to last does nothing.
   */
  last: number;
  /** Whether the other categories can be scrolled to. */
  canScroll: boolean;
};

/** Reads from the server's configuration what there is to draw. */
export function readChart(graph: GraphConfiguration): Chart {
  // Defaults in a destructuring replace undefined but not null, which is why the configuration
  // goes through withoutNulls first.
  const { chart, series = [], colors = [], tooltip } = withoutNulls(graph);
  const { categories = [], min = 0, max = Number.POSITIVE_INFINITY } = categoryAxis(graph);
  const { valuePrefix = "", valueSuffix = "" } = withoutNulls(tooltip ?? {});
  const isPie = chart?.type === "pie";
  // The longest series sets the length. With series of 3 and 5 points the count is 5; the 0 covers
  // a graph without series, where Math.max would otherwise give -Infinity.
  const count = Math.max(0, ...series.map(({ data }) => data.length));
  // The palette starts over when it runs out: with 3 colours, index 4 gives 4 % 3 = 1, the second
  // colour.
  const colorAt = (index: number) => colors[index % colors.length]!;

  const readSeries = (one: (typeof series)[number], seriesIndex: number): ChartSeries => {
    const color = one.color ?? colorAt(seriesIndex);
    // Runs to the common count and not to the length of this series, so a shorter one is filled up
    // with points at its end.
    const points = Array.from({ length: count }, (_, index): ChartPoint => {
      const { y = null, drilldown, color: own } = graphPoint(one.data[index]);
      // A point's own colour wins. Otherwise a pie takes the palette by slice, and other charts
      // use the colour of the series for all its points. The value joins prefix, number and
      // suffix: 12 with the suffix "%" reads "12%".
      return {
        y,
        value: y === null ? "" : valuePrefix + y.toLocaleString(User_locale()) + valueSuffix,
        color: own ?? (isPie ? colorAt(index) : color),
        change: SD_percentChangeLabel(graph, index, y),
        drilldown,
      };
    });
    // The type of the series goes before that of the chart, so one plot can mix columns and lines.
    return { name: one.name ?? "", kind: kindOf(one.type ?? chart?.type), color, points };
  };

  // A category without a name on the axis takes the name of the first series' point, and failing
  // that its position counted from 1, so index 2 becomes "3". The visible range is cut to what
  // exists: a min of 2 and a max of 7 with 5 points give 2 to 4.
  return {
    kind: isPie ? "pie" : chart?.type === "bar" ? "bar" : "plot",
    categories: Array.from(
      { length: count },
      (_, index) => categories[index] ?? graphPoint(series[0]?.data[index]).name ?? String(index + 1),
    ),
    series: series.map(readSeries),
    first: Math.max(0, min),
    last: Math.min(count - 1, max),
    canScroll: graph["pelvard-meta"]?.scrollEnabled === true,
  };
}

function kindOf(type: string | undefined): ChartSeries["kind"] {
  // The prefix also catches variants such as "areaspline". Unknown or missing types end up as a
  // line below.
  if (type?.startsWith("area")) return "area";
  return type === "column" || type === "bar" || type === "pie" ? "column" : "line";
}
