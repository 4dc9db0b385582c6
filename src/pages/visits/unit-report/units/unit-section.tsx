/*
 * Draws one section: its header with a fold button, a box that selects the whole section and, if
 * there are notes, a title that opens them; below it the tiles. Folding and selecting go directly
 * to the shared report state, while taps on units and on the notes go up to the page through onTap
 * and onInfo. The colour is chosen here once and serves both the header and the CSS variables that
 * the styles below can use.
 */
import type { CSSProperties } from "react";
import { classNames } from "../../../../app-core/class-names.ts";
import { Util_isHexColor, Util_shadeColor } from "../../../../app-core/ui/hex-colour.ts";
import { UI_Icon } from "../../../../app-core/ui/icon.tsx";
import { Util_findById } from "../../../../base/util/collections.ts";
import { Rpts_toggleSectionCollapse } from "../../../../domain/visits/report-state.ts";
import {
  isUnitSelected,
  Rpts_toggleSectionSelection,
} from "../../../../domain/visits/unit-report/units/select-units.ts";
import type { UnitType } from "../../../../storage/rows/legacy-unit.ts";
import type { ReportSection, UnitInstance } from "../../../../storage/rows/unit-report.ts";
import type { ActionType } from "../../../../storage/rows/workflow.ts";
import { Rpts_sectionLabel } from "../section-label.ts";
import { Rpts_SectionHeader } from "./section-header.tsx";
import { UnitTiles } from "./unit-tiles.tsx";

type Props = {
  section: ReportSection;
  units: readonly UnitInstance[];
  actionType: ActionType;
  unitTypes: readonly UnitType[];
  /** One tap on a unit starts the step's only mode. */
  isSingleTap: boolean;
  onTap: (unit: UnitInstance) => void;
  onInfo: (section: ReportSection) => void;
};

/** A section of the report, in its colour. */
export function UnitSection({ section, units, actionType, unitTypes, ...props }: Props) {
  const { name, collapse, info } = section;
  // The section's own colour wins over that of the step, but only if it is a hex colour, because
  // the light shade is computed from it. With "red" on the section and "#336699" on the step, the
  // step's is taken. With neither, no variables are set and the header gets no colour.
  const color = [section.display?.color, actionType.display?.color].find(
    (one) => one && Util_isHexColor(one),
  );
  const colours = color && { "--section-color": color, "--section-light": Util_shadeColor(color, 0.4) };
  const label = Rpts_sectionLabel(section);
  const title = `${label} (${units.length})`;
  // every is true for an empty list, so without the check of the length a section with no units
  // would show a ticked box. With two of three units selected this is false, and the box tells
  // Rpts_toggleSectionSelection so.
  const isAllSelected = units.length > 0 && units.every(({ instanceId }) => isUnitSelected(instanceId));
  // Taken from the step's options, not from the section, so it is the same for all sections of a
  // step.
  const targetType = Util_findById(unitTypes, actionType.options?.targetUnitTypeId);

  // A collapsed section keeps its empty group, but its tiles are not built at all, which spares
  // long lists the work. Its header still counts the units.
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
        {!collapse && <UnitTiles {...{ section, units, unitTypes, targetType }} onTap={props.onTap} />}
      </div>
    </section>
  );
}
