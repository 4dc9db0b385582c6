import { Util_groupBy } from "../../base/util/collections.ts";
import { isDeepEqual } from "../../engine/deep-equal.ts";
import { Rpts_openReportChange, Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import type { BegunEntry } from "../../storage/rows/open-report.ts";
import { ReportState } from "./report-state.ts";
import { ActivityStore } from "./visit-store.ts";

/** What somebody enters on a page of the open visit. It stays with the visit, and says nothing before it is submitted. */
export function begunInVisit<Entry extends BegunEntry = string>(about: string) {
  const { visitId } = ActivityStore.get();
  return {
    /** Gives what was begun in place of that entry. */
    async read(replaces: Entry | null): Promise<Entry | undefined> {
      const visit = await Rpts_openReportRead();
      const begun = visit?.clientId === visitId ? visit?.begunEntries?.[about] : undefined;
      return begun && isDeepEqual(begun.replaces, replaces) ? (begun.entry as Entry) : undefined;
    },
    keep: (entry: Entry, replaces: Entry | null) =>
      Rpts_openReportChange(visitId, (visit) => ({
        ...visit,
        begunEntries: { ...visit.begunEntries, [about]: { entry, replaces } },
      })),
    forget: () =>
      Rpts_openReportChange(visitId, (visit) => {
        const { [about]: begun, ...begunEntries } = visit.begunEntries ?? {};
        return begun && { ...visit, begunEntries };
      }),
  };
}

/**
 * The same for the selected units of the open report, or for its location. Units are told by their own ids, and by how
 * often each was placed before: until the report is saved, a restart gives them new instances.
 */
export function begunInReport<Entry extends BegunEntry = string>(what: string) {
  const placed = Util_groupBy(ReportState.report.get()?.units ?? [], ({ unit }) => unit.id);
  const units = ReportState.actionUnits.get().map(({ unit, instanceId }) => {
    const place = placed.get(unit.id)?.findIndex((one) => one.instanceId === instanceId);
    return place ? `${unit.id}/${place}` : unit.id;
  });
  return begunInVisit<Entry>([ReportState.actionType.get()?.id, what, ...units.sort()].join(" "));
}
