import { memo } from "react";
import { tellFailure } from "../../../../app-core/ui/tell-failure.ts";
import { Util_findById, Util_sorted } from "../../../../base/util/collections.ts";
import { Rpts_compareByListOrdering } from "../../../../domain/visits/unit-report/unit-instances.ts";
import { Rpts_removeUnitFromReport } from "../../../../domain/visits/unit-report/units/remove-unit.ts";
import type { UnitType } from "../../../../storage/rows/legacy-unit.ts";
import type { ReportSection, UnitInstance } from "../../../../storage/rows/unit-report.ts";
import { Rpts_addUnitButtons } from "../adding/add-unit-buttons.tsx";
import { ProductButton } from "./product-button.tsx";
import { TileList } from "./tile-list.tsx";

type Props = {
  section: ReportSection;
  units: readonly UnitInstance[];
  unitTypes: readonly UnitType[];
  /** The type of the units that can be added to the section. */
  targetType: UnitType | undefined;
  onTap: (unit: UnitInstance) => void;
};

const remove = (unit: UnitInstance) => void tellFailure(() => Rpts_removeUnitFromReport(unit));

/** The units of a section, and ways to add some. When one is selected, its tile is drawn again, and not the list. */
export const UnitTiles = memo(function UnitTiles({ section, units, unitTypes, targetType, onTap }: Props) {
  return (
    <TileList>
      {section.addUnits && Rpts_addUnitButtons(section, targetType)}
      {Util_sorted(units, Rpts_compareByListOrdering).map((unit) => (
        <ProductButton
          key={unit.instanceId}
          displayUnit={unit}
          unitType={Util_findById(unitTypes, unit.unit.type)}
          onClick={onTap}
          onDelete={section.addUnits ? remove : undefined}
        />
      ))}
    </TileList>
  );
});
