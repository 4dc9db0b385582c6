import type { SmartDataItem } from "../../../storage/rows/smart-data.ts";

/** The place that the person looks at: tables and charts make it stand out. */
export type Highlight = { type: "locationName" | "unitName"; value: string };

export type Table = {
  columns: { header: string; type?: string; format?: string }[];
  table: unknown[][];
  highlightCurrentLocation?: boolean;
};

/** -1 when no row is about the place. */
export function highlightedRow({ value }: SmartDataItem, highlight: Highlight): number {
  const { columns, table, highlightCurrentLocation }: Table = value;
  const column = columns.findIndex(({ type }) => type === highlight.type);
  if (!highlightCurrentLocation || column === -1) return -1;
  return table.findIndex((row) => row[column] === highlight.value);
}
