import { type ReactElement, type ReactNode, useEffect, useRef, useState } from "react";
import { whenNear } from "./when-near.ts";

const portion = 30;
const lowestRow = 50;

/** As many rows as may come into view: the tap that opens a list waits for no others. */
const screenful = () => Math.ceil(innerHeight / lowestRow);

type Props = {
  /** Each draws a list item. */
  rows: (() => ReactElement)[];
  /** What stands below the last row. */
  after?: ReactNode;
  /** How many rows show at once, at least. */
  first?: number;
  className?: string;
};

/** Shows the first rows at once, however many follow: those come as the page is scrolled towards them. */
export function UI_LongList({ rows, after, first = 0, className }: Props) {
  const [shown, setShown] = useState(() => Math.max(first, screenful()));
  const end = useRef<HTMLLIElement>(null);
  const hasMore = shown < rows.length;
  useEffect(() => {
    if (hasMore) return whenNear(end.current!, () => setShown(shown + portion));
  }, [hasMore, shown]);
  return (
    <>
      <ul className={className}>
        {rows.slice(0, shown).map((drawRow) => drawRow())}
        {hasMore && <li ref={end} aria-hidden="true" />}
      </ul>
      {!hasMore && after}
    </>
  );
}
