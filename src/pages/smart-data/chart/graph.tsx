/*
 * Draws one chart and keeps what taps have made of it. The server's configuration is prepared,
 * perhaps replaced by a changed one, and read into the form that the view draws. A tap opens the
 * series behind a point or, failing that, may highlight the point; both store a whole new
 * configuration beside the one it came from.
 */
import { useMemo, useState } from "react";
import { FlatButton } from "../../../app-core/controls/button.tsx";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import type { SmartDataItem } from "../../../storage/rows/smart-data.ts";
import { GraphHeader } from "../widgets/graph-header.tsx";
import type { Highlight } from "../widgets/highlight.ts";
import { readChart } from "./chart-model.ts";
import { ChartView } from "./chart-view.tsx";
import { type GraphConfiguration, graphPoint } from "./configuration.ts";
import { SD_graphDrilldown, SD_graphDrillup } from "./drilldown.ts";
import { SD_highlightClickedPoint } from "./highlight.ts";
import { prepareGraph } from "./prepare-graph.ts";

type Props = { data: SmartDataItem; highlight: Highlight };

/** What a tap has made of the chart. It is forgotten when other data comes. */
type Changed = { from: GraphConfiguration; to: GraphConfiguration; isBehindPoint?: boolean };

export function SD_Graph({ data, highlight }: Props) {
  // The identity of this object decides whether a change still counts. Prepared anew at each
  // drawing, it would undo every tap at once.
  const graph = useMemo(() => prepareGraph(data.value, highlight.value), [data, highlight.value]);
  const [changed, setChanged] = useState<Changed>();
  const current = changed?.from === graph ? changed : undefined;
  const shown = current?.to ?? graph;
  const chart = useMemo(() => readChart(shown), [shown]);

  const onPoint = (series: number, index: number) => {
    // The point comes from the chart that is shown, but its id is looked up in the prepared one.
    const behind = SD_graphDrilldown(graph, graphPoint(shown.series?.[series]?.data[index]).drilldown);
    if (behind) {
      setChanged({ from: graph, to: behind, isBehindPoint: true });
    } else if (graph["pelvard-meta"]?.highlightOnClick) {
      // Spreading the current change keeps isBehindPoint, so the Back button stays after a
      // highlight.
      setChanged({ ...current, from: graph, to: SD_highlightClickedPoint(shown, series, index) });
    }
  };

  return (
    <div className="SD_Graph">
      <GraphHeader title={data.key} />
      {current?.isBehindPoint && (
        <FlatButton
          primary
          keyboardFocused
          icon={<span className="icon icon-left" />}
          label={I18N_pickCurrent({ enGB: "Back" })}
          onClick={() => setChanged({ from: graph, to: SD_graphDrillup(graph) })}
        />
      )}
      <ChartView chart={chart} onPoint={onPoint} />
    </div>
  );
}
