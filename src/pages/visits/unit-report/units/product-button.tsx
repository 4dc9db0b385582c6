/*
 * Turns a unit of the report into a UnitTile: picture, brand and name come from the unit, the
 * lines from displayLines and the tags from infoPills. memo compares the props one by one by
 * identity, so a parent that passes a new onClick or a copied displayUnit at each render has the
 * tile drawn each time.
 */
import { memo } from "react";
import { isUnitSelected } from "../../../../domain/visits/unit-report/units/select-units.ts";
import { I18N_slug } from "../../../../i18n/translate.ts";
import type { UnitType } from "../../../../storage/rows/legacy-unit.ts";
import type { UnitInstance } from "../../../../storage/rows/unit-report.ts";
import { useOfReport } from "../use-report-changes.ts";
import { displayLines } from "./display-lines.ts";
import { displayStyle } from "./display-style.ts";
import { Rpts_ElementTag } from "./element-tag.tsx";
import { UnitTile } from "./unit-tile.tsx";

type Props = {
  displayUnit: UnitInstance;
  unitType: UnitType | undefined;
  onClick: (unit: UnitInstance) => void;
  /**
   * Left out, it stays undefined on its way to UnitTile, which then shows no button for removal.
   */
  onDelete?: (unit: UnitInstance) => void;
};

/** A unit of the report, with what the customer wants to see of it. Drawn again only when something of it changes. */
export const ProductButton = memo(function ProductButton(props: Props) {
  const { displayUnit, unitType, onClick, onDelete } = props;
  const { unit, infoPills, instanceId } = displayUnit;
  // The selection is not among the props, so memo would hold back a tile whose selection alone has
  // changed. That is why the tile asks for it here, by the unit's id.
  const isSelected = useOfReport(() => isUnitSelected(instanceId));
  return (
    <UnitTile
      image={unit.data?.image}
      isSelected={isSelected}
      onClick={() => onClick(displayUnit)}
      onDelete={onDelete && (() => onDelete(displayUnit))}
      brand={unit.data?.brandName}
      name={I18N_slug(unit.name)}
    >
      {displayLines(displayUnit, unitType).map(({ name, style, value }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: they have no names of their own
        <span key={index} className="product-code" style={displayStyle(style)}>
          {name && <b>{I18N_slug(name)} </b>}
          {value}
        </span>
      ))}
      {infoPills.length > 0 && (
        <span className="element-tag-zone">
          {infoPills.map((info, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: neither have they
            <Rpts_ElementTag key={index} info={info} />
          ))}
        </span>
      )}
    </UnitTile>
  );
});
