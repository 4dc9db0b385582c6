/*
 * Lists the events of one location, newest first, with a line of text in place of the list while
 * it loads, after a failure or when there are none. The events come in through the timeline prop,
 * and each becomes a row whose icon and content depend on its type. A long text note is cut short
 * with a button that puts the event in the store and goes to the detail page.
 */
import type { ReactNode } from "react";
import { classNames } from "../../../app-core/class-names.ts";
import { UI_LongList } from "../../../app-core/ui/long-list.tsx";
import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import { Util_sorted } from "../../../base/util/collections.ts";
import {
  Loca_dispatch,
  type ShownEvent,
  type ShownTimeline,
} from "../../../domain/locations/location-store.ts";
import { I18N_translate } from "../../../i18n/translate.ts";
import { Rout_toLocationDetail } from "../../../router/routes/location.ts";
import { SD_SmartDataEntry } from "../../smart-data/smart-data-entry.tsx";

type ListProps = { timeline: ShownTimeline; locationId: number; locationName: string };

export function Loca_TimelineList({ timeline, locationId, locationName }: ListProps) {
  // A failure or an empty list only counts once the timeline belongs to this location. Until then
  // the text about retrieving is shown, whatever the status says.
  const { status, events } = timeline;
  // The store may still hold the timeline of the location that was open before.
  if (status === "loading" || timeline.location !== locationId) {
    return <p className="timeline-state">{I18N_translate("locations.retrievingEvents")}</p>;
  }
  if (status === "failure") {
    return <p className="timeline-state">{I18N_translate("locations.unableToGetEvents")}</p>;
  }
  if (events.length === 0) return <p className="timeline-state">{I18N_translate("locations.noEvents")}</p>;
  // The comparison is positive when b is later, which puts b first. With a on 1 January and b on 2
  // January, both at midnight UTC, it gives 86,400,000 milliseconds.
  const newestFirst = Util_sorted(events, (a, b) => Date.parse(b.date) - Date.parse(a.date));
  return (
    <UI_LongList
      className="timeline"
      rows={newestFirst.map((event) => () => (
        <Loca_TimelineEventRow key={event.id} event={event} locationName={locationName} />
      ))}
    />
  );
}

type RowProps = { event: ShownEvent; locationName: string };

function Loca_TimelineEventRow({ event, locationName }: RowProps) {
  const { type, item, author, timeAgo } = event;
  // The frame that all event types share: an icon, the content and the time below it. Only the
  // icon of a report that is still uploading goes without the purple class.
  const row = (icon: string, content: ReactNode) => (
    <li className="event-line">
      <img className={classNames(type !== "report-uploading" && "purple")} src={`res/${icon}`} alt="" />
      <div className="event-item">
        {content}
        <div className="event-item-time">{timeAgo}</div>
      </div>
    </li>
  );
  // An event may come without an author or without a name. The texts below then get an empty name
  // rather than "undefined".
  const name: string = author?.name ?? "";
  // An event of a type that is not listed here renders nothing, and so does a text event whose
  // item is not a string.
  switch (type) {
    case "smartdata":
      return row(
        "ico_report.png",
        <SD_SmartDataEntry data={item} highlight={{ type: "locationName", value: locationName }} />,
      );
    case "report":
      return row("ico_report.png", I18N_translate("locations.submittedReport", [name]));
    case "report-uploading":
      return row("Process-loader.gif", I18N_translate("locations.submittedReportUploading", [name]));
    case "text":
      return typeof item === "string" ? row("ico_text.svg", <Note event={event} text={item} />) : null;
    default:
      return null;
  }
}

/**
 * Counted as slice and length count, in UTF-16 units. A text of 125 is shown whole, while one of
 * 126 loses its last unit and gets the button.
 */
const longestNote = 125;

function Note({ event, text }: { event: ShownEvent; text: string }) {
  // The event is dispatched before the page changes, so that the selection is already made when
  // the detail page opens.
  const open = () => {
    Logg_trackEvent("Start", { label: "location.selectEvent" });
    Loca_dispatch("SELECT_EVENT", event);
    Rout_toLocationDetail();
  };
  return (
    <div className="event-item-message honor-whitespace">
      {text.slice(0, longestNote)}
      {text.length > longestNote && (
        <>
          {" ... "}
          <button type="button" className="more" onClick={open}>
            {I18N_translate("locations.more")}
          </button>
        </>
      )}
    </div>
  );
}
