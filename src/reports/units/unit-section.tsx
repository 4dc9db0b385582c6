/*
 * Draws one section of a report: a header with the label, the number of units and a checkbox for
 * all of them, and below it the tiles of the units. Which units are selected comes in from the
 * caller, and taps go back out through the callbacks. Collapsing, selecting a whole section and
 * removing a unit go straight to the report functions instead. A collapsed section keeps its
 * header but renders no tiles.
 */
import type { CSSProperties } from "react";
import { classNames } from "../../app-core/class-names.ts";
import { Util_isHexColor, Util_shadeColor } from "../../app-core/ui/hex-colour.ts";
import { UI_Icon } from "../../app-core/ui/icon.tsx";
import { Util_findById, Util_sorted } from "../../base/util/collections.ts";
import type { UnitType } from "../../storage/rows/legacy-unit.ts";
import type { ReportSection, UnitInstance } from "../../storage/rows/unit-report.ts";
import type { ActionType } from "../../storage/rows/workflow.ts";
import { Rpts_addUnitButtons } from "../adding/add-unit-buttons.tsx";
import { tellFailure } from "../questions/question-props.ts";
import { Rpts_toggleSectionCollapse } from "../report-state.ts";
import { Rpts_sectionLabel } from "../section-label.ts";
import { Rpts_compareByListOrdering } from "../unit-instances.ts";
import { ProductButton } from "./product-button.tsx";
import { Rpts_removeUnitFromReport } from "./remove-unit.ts";
import { Rpts_SectionHeader } from "./section-header.tsx";
import { Rpts_toggleSectionSelection } from "./select-units.ts";
import { TileList } from "./tile-list.tsx";

type Props = {
  section: ReportSection;
  units: readonly UnitInstance[];
  selected: ReadonlySet<UnitInstance["instanceId"]>;
  /**
   * Fills in for the section: gives the colour if the section has no usable one, and names the
   * unit type for the add buttons.
   */
  actionType: ActionType;
  unitTypes: readonly UnitType[];
  /** One tap on a unit starts the step's only mode. */
  isSingleTap: boolean;
  onTap: (unit: UnitInstance) => void;
  /**
   * Called only for a section with `info`, whose title is then a button.
   */
  onInfo: (section: ReportSection) => void;
};

/**
 * Nobody waits for the removal, hence `void`; the call goes through tellFailure so that a failure
 * isn't left to the click handler.
 */
const remove = (unit: UnitInstance) => void tellFailure(() => Rpts_removeUnitFromReport(unit));

/** A section of the report, in its colour. */
export function UnitSection({ section, units, selected, actionType, unitTypes, ...props }: Props) {
  // `addUnits` decides two things: whether the add buttons show, and whether the tiles get a
  // delete handler.
  const { name, addUnits, collapse, info } = section;
  // The section's own colour comes first. One that is missing or no hex colour is skipped, and the
  // action type's is tried by the same test.
  const color = [section.display?.color, actionType.display?.color].find(
    (one) => one && Util_isHexColor(one),
  );
  // Without a usable colour this is undefined, so neither custom property is set on the element.
  const colours = color && { "--section-color": color, "--section-light": Util_shadeColor(color, 0.4) };
  const label = Rpts_sectionLabel(section);
  const title = `${label} (${units.length})`;
  // `every` is true for an empty list, so without the length check a section with no units would
  // show a ticked box. With 2 of 3 units selected it is false, and a tap on the box passes that
  // false on.
  const isAllSelected = units.length > 0 && units.every(({ instanceId }) => selected.has(instanceId));
  const targetType = Util_findById(unitTypes, actionType.options?.targetUnitTypeId);

  return (
    <section
      className={classNames("report-section", name, section.unitListId !== undefined && "sku")}
      style={colours as CSSProperties}
    >
      <Rpts_SectionHeader
        name={name}
        label={label}
        color={color}
        collapsed={collapse}
        onToggleCollapse={Rpts_toggleSectionCollapse}
        select={
          !props.isSingleTap && (
            <label className="Rpts_SectionHeader_select">
              <input
                type="checkbox"
                aria-label={label}
                checked={isAllSelected}
                onChange={() => Rpts_toggleSectionSelection(name, isAllSelected)}
              />
            </label>
          )
        }
      >
        {info ? (
          <button type="button" className="Rpts_SectionHeader_info" onClick={() => props.onInfo(section)}>
            {title}
            {UI_Icon("info")}
          </button>
        ) : (
          title
        )}
      </Rpts_SectionHeader>
      <div className={classNames("item-group", collapse && "collapse")}>
        {!collapse && (
          <TileList>
            {addUnits && Rpts_addUnitButtons(section, targetType)}
            {Util_sorted(units, Rpts_compareByListOrdering).map((unit) => (
              <ProductButton
                key={unit.instanceId}
                displayUnit={unit}
                unitType={Util_findById(unitTypes, unit.unit.type)}
                isSelected={selected.has(unit.instanceId)}
                onClick={props.onTap}
                onDelete={addUnits ? remove : undefined}
              />
            ))}
          </TileList>
        )}
      </div>
    </section>
  );
}
