/*
 * Picks the page of a step that has forms for units: the table of units, the forms of one unit, or
 * the page for adding units. The subpage decides which, while the chosen unit, the shown units and
 * the tree on offer are read from the store during rendering. The component sets up no
 * subscription of its own, so it depends on its parent to render it again when these change.
 */
import type { ReactNode } from "react";
import { tellFailure } from "../../../app-core/ui/tell-failure.ts";
import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import { UF_addUnitsToUnitForm } from "../../../domain/visits/unit-form/added-units.ts";
import { Acti_dispatch, ActivityStore } from "../../../domain/visits/visit-store.ts";
import { Rout_toActivityAddUnits, type UnitFormMode } from "../../../router/routes/activity.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { UF_SelectUnit } from "../unit-form/select-unit.tsx";
import { UF_UnitForm } from "../unit-form/unit-form.tsx";
import { UA_AddUnits } from "../unit-report/add-units-page.tsx";

type Props = {
  header: ReactNode;
  actionType: ActionType;
  /** None on an address that is not of these pages. */
  subpage: UnitFormMode | null;
  /** The units on offer are of this type, and below these units. */
  unitTypeId: number | null;
  parentIds: readonly number[];
};

/** The forms that a step has for each unit. What they show is in the visit's store. */
export function UF_UnitFormActivity({ header, actionType, subpage, unitTypeId, parentIds }: Props) {
  switch (subpage) {
    case "select":
      return <UF_SelectUnit header={header} step={actionType} />;
    case "form": {
      const id = ActivityStore.get().unitFormUnitId;
      const unit = ActivityStore.get().displayUnits.find(({ instanceId }) => instanceId === id);
      // No unit is chosen, or the chosen one is not among the shown units. The table takes the
      // place of the form, while the address stays as it is.
      if (!unit) return <UF_SelectUnit header={header} step={actionType} />;
      // The key makes React mount a new form for another unit, so nothing held in the component
      // passes from one unit to the next.
      return <UF_UnitForm key={id} header={header} step={actionType} unit={unit} />;
    }
    case "addUnits":
      return (
        <UA_AddUnits
          header={header}
          tree={ActivityStore.get().addUnitsData}
          displayUnitTypeId={unitTypeId}
          filterSelectedParentIds={parentIds}
          onSelectAllByType={Acti_selectAllByType}
          onAddUnits={(unitIds, unitListId) =>
            tellFailure(() => UF_addUnitsToUnitForm(actionType, unitIds, unitListId))
          }
          selectPage={Rout_toActivityAddUnits}
        />
      );
    // A subpage of `null` ends here too.
    default:
      throw new Error("unrecognised subpage, unitFormActivity");
  }
}

/**
 * Puts the selection in the visit's store and not in the page.
 */
function Acti_selectAllByType(unitId: number): void {
  Logg_trackEvent("Start", { label: "activity.selectAllByType" });
  Acti_dispatch({ actionType: "SELECT_ALL_BY_TYPE", data: { unitId } });
}
