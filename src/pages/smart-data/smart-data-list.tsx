// biome-ignore-all lint/suspicious/noArrayIndexKey: they are known by their position
import { memo } from "react";
import { AppCore__ui__Pulse } from "../../app-core/ui/pulse.tsx";
import type { LoadStatus } from "../../base/dispatcher.ts";
import type { SmartDataGroup } from "../../domain/smart-data/records.ts";
import { isDeepEqual } from "../../engine/deep-equal.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import type { SmartDataOrdering } from "../../storage/rows/smart-data.ts";
import { rankItems } from "./rank-items.ts";
import { SD_SmartDataEntry } from "./smart-data-entry.tsx";
import type { Highlight } from "./widgets/highlight.ts";
import "./smart-data.css";

/**
 * These are compared by content, so a page may pass new arrays each time. An array changed in
 * place would equal itself, and the list would not be drawn again.
 */
type ListProps = {
  id: string;
  status: LoadStatus;
  data: readonly SmartDataGroup[];
  ordering: readonly SmartDataOrdering[];
  highlight: Highlight;
};

/** The list compares what it gets: its pages are drawn with every change of their stores, and it need not be. */
export const SD_SmartDataList = memo(({ id, status, data, ordering, highlight }: ListProps) => {
  // While loading, the pulse takes the place of the whole list, including any data that is already
  // there.
  if (status === "loading") return <AppCore__ui__Pulse />;
  // After a failure the list takes no room and leaves any message to others.
  if (status === "failure") return null;
  return (
    <div id={id} className="SD_SmartDataList">
      {data.map((group, index) => (
        <SD_SmartDataGroup key={index} {...group} ordering={ordering} highlight={highlight} />
      ))}
    </div>
  );
}, isDeepEqual);

/**
 * A group also brings its spec, which is passed along but not needed for drawing.
 */
type GroupProps = Pick<ListProps, "ordering" | "highlight"> & Pick<SmartDataGroup, "title" | "data">;

function SD_SmartDataGroup({ title, data, ordering, highlight }: GroupProps) {
  // Without this, an empty group would leave its title standing over nothing. Ranking happens
  // within a group: the groups themselves keep the order they come in.
  if (data.length === 0) return null;
  return (
    <section className="SD_SmartDataGroup">
      {title && <h3>{I18N_translate(title)}</h3>}
      {rankItems(data, ordering).map((item) => (
        <SD_SmartDataEntry key={item.id} data={item} highlight={highlight} />
      ))}
    </section>
  );
}
