type GraphPoint = { y: number | null; name?: string; color?: string; drilldown?: string };

type Datum = number | null | [name: unknown, y: number | null] | GraphPoint;

type GraphSeries = { id?: string; name?: string; type?: string; color?: string; data: Datum[] };

/** `min` and `max` are the positions of the first and the last category to show. */
type CategoryAxis = { categories?: string[]; min?: number; max?: number };

type GraphMeta = {
  highlightOnClick?: boolean;
  scrollEnabled?: boolean;
  opacity?: number;
  /** The two series whose change is written over the points, and what stands before each value. */
  format?: { baseIndex?: number; newIndex?: number; monetaryUnit?: string };
};

/** A chart as the server describes it. */
export type GraphConfiguration = {
  chart?: { type?: string };
  colors?: string[];
  xAxis?: CategoryAxis | CategoryAxis[];
  series?: GraphSeries[];
  /** The series that a tap on a point opens. Points name them by their id. */
  drilldown?: { series?: GraphSeries[] };
  tooltip?: { valuePrefix?: string; valueSuffix?: string };
  "pelvard-meta"?: GraphMeta;
};

export function graphPoint(datum: Datum | undefined): GraphPoint {
  if (Array.isArray(datum)) return { name: String(datum[0]), y: datum[1] };
  return typeof datum === "object" && datum !== null ? datum : { y: datum ?? null };
}

export function categoryAxis({ xAxis }: GraphConfiguration): CategoryAxis {
  return withoutNulls((Array.isArray(xAxis) ? xAxis[0] : xAxis) ?? {});
}

/** Servers also write null for what they leave to the chart. */
export function withoutNulls<Options extends object>(options: Options): Options {
  return Object.fromEntries(Object.entries(options).filter(([, value]) => value !== null)) as Options;
}
