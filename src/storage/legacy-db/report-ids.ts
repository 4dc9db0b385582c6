import { Util_newId } from "../../base/util/new-id.ts";
import type { LegacyReport } from "../rows/legacy-report.ts";

/** Names a visit and its report before the server knows of them. */
export const Rpts_createClientId = (): string => Util_newId();

/** Only reports that came from the server have a `date`; those of the device have a start and an end. */
export function isSyncReport(report: object): boolean {
  return Object.hasOwn(report, "date");
}

/** The id of the calendar event that a report is for. Some reports hold the id alone. */
export function reportedEventId({ event }: LegacyReport) {
  return typeof event === "object" ? event?.id : event;
}

export function isUnuploadedReport(report: { uploaded?: boolean }): boolean {
  return report.uploaded === false;
}
