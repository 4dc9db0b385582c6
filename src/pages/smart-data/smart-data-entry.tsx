/*
 * Draws one item of smart data in the way its type asks for. The outer component puts an error
 * boundary around the inner one, which picks a row, a heading, a figure, a table or a chart. The
 * highlight is handed on to tables and charts, which can point out the place that the person looks
 * at.
 */
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore__error__ErrorBoundary } from "../../app-core/error/error-boundary.tsx";
import { AppCore_withFileImage } from "../../app-core/media/file-image.tsx";
import { Util_isHarmlessAddress } from "../../base/util/harmless-address.ts";
import type { SmartDataItem } from "../../storage/rows/smart-data.ts";
import { SD_Graph } from "./chart/graph.tsx";
import type { Highlight } from "./widgets/highlight.ts";
import { SD_Table } from "./widgets/table.tsx";
import "./smart-data.css";

type Props = { data: SmartDataItem; highlight: Highlight };

/** One thing that is known about a place or a unit. When it cannot be drawn, the others still are. */
export function SD_SmartDataEntry(props: Props) {
  // The boundary catches what is thrown below it, not beside it, so the switch has to stay in a
  // component of its own. New data is given as the reason to try again.
  const deps = Base_commonDeps();
  return (
    <AppCore__error__ErrorBoundary deps={deps} onError={deps.reportError} retryFor={props.data}>
      <Entry {...props} />
    </AppCore__error__ErrorBoundary>
  );
}

function Entry({ data, highlight }: Props) {
  const { type, key, value } = data;
  // The type decides the shape of value, which differs from case to case: a text is shown as it
  // is, while images, documents and videos carry a url.
  switch (type) {
    case "text":
      return (
        <div className="SD_Entry_row">
          <span>{key}</span>
          <span>{value}</span>
        </div>
      );
    case "heading":
      return <h4 className="SD_Entry_heading">{key}</h4>;
    case "image":
      return (
        <figure className="SD_Entry_block">
          <figcaption>{key}</figcaption>
          <img className="SD_Entry_image" src={value.url} alt="" loading="lazy" />
        </figure>
      );
    case "table":
      return <SD_Table data={data} highlight={highlight} />;
    case "graph":
      return <SD_Graph data={data} highlight={highlight} />;
    case "online-pdf":
      // An address that does not pass the check leaves the bare word PDF, so the row still tells
      // that there is a document.
      return (
        <div className="SD_Entry_row">
          <span>{key}</span>
          {Util_isHarmlessAddress(value.url) ? (
            <a href={value.url} target="_blank" rel="noopener">
              PDF
            </a>
          ) : (
            "PDF"
          )}
        </div>
      );
    case "online-video":
      return <SD_OnlineVideoEntry data={data} />;
    // A type that is not known here draws nothing, and raises no error.
    default:
      return null;
  }
}

/**
 * The video's address goes through the same helper as stored images. While that has no address to
 * offer, the one from the item is used.
 */
function SD_OnlineVideoEntry({ data: { key, value } }: Pick<Props, "data">) {
  return (
    <figure className="SD_Entry_block">
      <figcaption>{key}</figcaption>
      {AppCore_withFileImage(Base_commonDeps(), value.url, (address) => (
        // biome-ignore lint/a11y/useMediaCaption: the organisation's own videos have none
        <video className="SD_Entry_video" controls playsInline preload="metadata">
          <source src={address ?? value.url} />
        </video>
      ))}
    </figure>
  );
}
