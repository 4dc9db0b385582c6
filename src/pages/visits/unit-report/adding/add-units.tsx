/*
 * Connects the page for picking units to the open report. The tree comes from the report state,
 * the level and the chosen parents come from the address, and the callbacks change the report or
 * lead to another level.
 */
import type { ReactNode } from "react";
import { tellFailure } from "../../../../app-core/ui/tell-failure.ts";
import { Util_findById } from "../../../../base/util/collections.ts";
import { Util_parseInteger } from "../../../../base/util/texts.ts";
import { ReportState } from "../../../../domain/visits/report-state.ts";
import { Rpts_addUnitsToReport } from "../../../../domain/visits/unit-report/add-units.ts";
import { toggleUnitToAdd } from "../../../../domain/visits/unit-report/adding/ready-add-units.ts";
import { Rpts_cacheUnitLists } from "../../../../domain/visits/unit-report/report-caches.ts";
import type { RoutedPage } from "../../../../router/route.ts";
import { Rout_toReportAddUnits } from "../../../../router/routes/report.ts";
import { UA_AddUnits } from "../add-units-page.tsx";

type Props = Pick<RoutedPage, "params" | "location"> & { header: ReactNode };

/** Picks units for the open report, level by level: each has its address. */
export function AddUnitsToReport({ params, location, header }: Props) {
  const tree = ReportState.addUnitsData.get();
  // A query of "4,9" gives two ids. A missing or empty one has to be caught here, because
  // splitting "" would still give one entry.
  const { parentIds } = location.query;
  // Without a list id NaN is looked up, which is strictly equal to no number. No list then means
  // no single click.
  const unitList = Util_findById(Rpts_cacheUnitLists.get(), tree.unitListIdToAddUnitTo ?? Number.NaN);
  return (
    <UA_AddUnits
      tree={tree}
      displayUnitTypeId={Util_parseInteger(params.unitTypeId ?? "")}
      filterSelectedParentIds={parentIds ? parentIds.split(",").map(Util_parseInteger) : []}
      addUnitSingleClick={!!unitList?.data?.addUnitSingleClick}
      onSelectAllByType={toggleUnitToAdd}
      onAddUnits={(...added) => tellFailure(() => Rpts_addUnitsToReport(...added))}
      selectPage={Rout_toReportAddUnits}
      header={header}
    />
  );
}
