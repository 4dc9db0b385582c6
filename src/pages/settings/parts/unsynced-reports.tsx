/*
 * Lists the reports in the legacy state that are not marked as uploaded, or says that there are
 * none. Reports and locations come from the same state, and each remaining report is joined to its
 * location by id to make a table row. The rows are built first because their number decides
 * between the short sentence and the table with its advice.
 */
import { useLegacyState } from "../../../app-core/use-legacy-state.ts";
import { I18N_formatDate } from "../../../i18n/dates.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { isSyncReport } from "../../../storage/legacy-db/report-ids.ts";
import type { LegacyReport } from "../../../storage/rows/legacy-report.ts";

/** The reports of visits that the server does not have yet. */
export function Sett_UnsyncedReports() {
  const { reports, locations } = useLegacyState((state) => state.entities);
  // A report without the uploaded flag counts as unsynced too, since undefined is falsy.
  const unsynced = reports.filter(({ uploaded }) => !uploaded);
  const rows = unsynced.map((report) => {
    // The id column is taken from the location found, not from the report: a report for location 8
    // shows a dash if no location 8 is in the state.
    const location = locations.find(({ id }) => id === report.location);
    return (
      <tr key={report.reportId}>
        <td>{location?.id ?? "-"}</td>
        <td>{dateOf(report)}</td>
        <td>{location?.name ?? I18N_pickCurrent({ enGB: "Report for unknown location" })}</td>
      </tr>
    );
  });
  return (
    <section>
      <h3>{I18N_pickCurrent({ enGB: "Unsynced Reports" })}</h3>
      {rows.length === 0 ? (
        <p>{I18N_pickCurrent({ enGB: "All your reports appear to be uploaded" })}</p>
      ) : (
        <>
          <p>
            {I18N_pickCurrent({
              enGB: "Dont worry if your reports haven't uploaded right away, they can take a while.",
            })}{" "}
            {I18N_pickCurrent({ enGB: "However you should not log out until they are done." })}{" "}
            {I18N_pickCurrent({
              enGB: "If they are still not uploaded after you have been online for a while, contact support.",
            })}
          </p>
          <table className="table">
            <thead>
              <tr>
                <th>{I18N_pickCurrent({ enGB: "Quelby Location Id" })}</th>
                <th>{I18N_pickCurrent({ enGB: "Date" })}</th>
                <th>{I18N_pickCurrent({ enGB: "Location Name" })}</th>
              </tr>
            </thead>
            <tbody>{rows}</tbody>
          </table>
        </>
      )}
    </section>
  );
}

function dateOf(report: LegacyReport): string {
  const date = isSyncReport(report) ? report.date : report.endDate;
  // A report that has no date still gets its row, with this cell left empty.
  return date ? I18N_formatDate(date, "ddd D MMM, hA", "ddd L LT") : "";
}
