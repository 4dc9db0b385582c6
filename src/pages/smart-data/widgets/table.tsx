// biome-ignore-all lint/suspicious/noArrayIndexKey: they are known by their position
import { useLayoutEffect, useRef } from "react";
import { classNames } from "../../../app-core/class-names.ts";
import type { SmartDataItem } from "../../../storage/rows/smart-data.ts";
import { cellText } from "./cell-text.ts";
import { GraphHeader } from "./graph-header.tsx";
import { type Highlight, highlightedRow, type Table } from "./highlight.ts";

/**
 * Both heights count as pixels in the scroll sum below, so they must agree with how tall the
 * styles make a row and what stands above the rows.
 */
const rowHeight = 50;
const aboveRows = 80;

export function SD_Table({ data, highlight }: { data: SmartDataItem; highlight: Highlight }) {
  const { columns, table }: Table = data.value;
  // This is -1 when there is nothing to highlight, which equals no row index, so no row gets the
  // class.
  const highlighted = highlightedRow(data, highlight);
  const scrolled = useRef<HTMLDivElement>(null);
  // A ref keeps the value of the first render. Later data can move the highlight, but atFirst
  // stays the same and the effect does not scroll again.
  const atFirst = useRef(highlighted).current;
  // Row 10 gives 50 * (10 - 3) + 80 = 430. Row 0 gives -70 and a missing row -120; the browser
  // takes a negative scrollTop as 0, so the table then stays at its top.
  useLayoutEffect(() => {
    // The highlighted row becomes the fourth in view, but only at first: the person may have scrolled since.
    scrolled.current!.scrollTop = rowHeight * (atFirst - 3) + aboveRows;
  }, [atFirst]);
  return (
    <div className="SD_Table">
      <GraphHeader title={data.key} />
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard scrolls it */}
      <div className="SD_Table_scroll" ref={scrolled} tabIndex={0}>
        <table>
          <thead>
            <tr>
              {columns.map(({ header }, index) => (
                <th key={index} scope="col">
                  <quelby-ellipsis>{header}</quelby-ellipsis>
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {table.map((row, index) => (
              <tr key={index} className={classNames(index === highlighted && "highlighted")}>
                {columns.map(({ format }, column) => (
                  <td key={column}>
                    <quelby-ellipsis>{cellText(row[column], format)}</quelby-ellipsis>
                  </td>
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      </div>
    </div>
  );
}
