import { Util_newId } from "../../../base/util/new-id.ts";
import { User_get } from "../../../session/user.ts";
import { IDB_connection } from "../../../storage/legacy-db/connection.ts";
import { IDB_transaction } from "../../../storage/legacy-db/raw.ts";
import type { LegacyReport } from "../../../storage/rows/legacy-report.ts";
import type { LocationTimeline, LocationTimelineEvent } from "../../../storage/rows/location-timeline.ts";
import { newTextEvent } from "../../locations/timeline-events.ts";

/**
 * Stores the report, with what the location's timeline says of the visit: all at once or not at all. When an earlier
 * send was cut off, its report is brought up to date, as long as the server does not have it.
 */
export function storeReport(report: LegacyReport, notes: readonly string[]): Promise<void> {
  const stores = ["reports", "location_timeline_events"];
  return IDB_transaction(IDB_connection(), stores, "readwrite", async (transaction) => {
    const [reports, timelines] = stores.map((name) => transaction.objectStore(name));
    const all: LegacyReport[] = await reports!.getAll();
    const earlier = all.find(({ clientId }) => clientId === report.clientId);
    if (earlier?.uploaded) return;
    const key = earlier && { reportId: earlier.reportId };
    const reportId = (await reports!.put({ ...report, ...key })) as number;

    const timeline: LocationTimeline | undefined = await timelines!.get(report.location!);
    const events = timeline?.events ?? [];
    const isOfReport = ({ type, item }: LocationTimelineEvent) =>
      type === "report-uploading" && item?.reportId === reportId;
    const own = earlier
      ? events.filter((event) => isOfReport(event) || isNoteSince(report.startDate!, event))
      : [];
    const newNotes = notes.filter((note) => !own.some(({ item }) => item === note));
    await timelines!.put({
      id: report.location,
      events: [
        uploadingEvent({ ...report, reportId }),
        ...newNotes.map(newTextEvent).reverse(),
        ...events.filter((event) => !isOfReport(event)),
      ],
    });
  });
}

const isNoteSince = (start: string, { type, date }: LocationTimelineEvent) =>
  type === "text" && new Date(date) >= new Date(start);

/** Stays on the device: the server tells of the report itself. */
const uploadingEvent = (report: LegacyReport): LocationTimelineEvent => ({
  id: Util_newId(),
  author: User_get(),
  type: "report-uploading",
  item: report,
  date: new Date().toISOString(),
  meta: { localOnly: true },
});
