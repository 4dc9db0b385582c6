/*
 * Draws one row of the list of units, whose tap either ticks the unit or opens it, depending on
 * whether it is a target and whether ticking is possible at all.
 */
import { AppCore_CachedImage } from "../../../../app-core/media/cached-image.tsx";
import { UI_Icon } from "../../../../app-core/ui/icon.tsx";
import { I18N_slug } from "../../../../i18n/translate.ts";
import type { LegacyUnit } from "../../../../storage/rows/legacy-unit.ts";

type Props = {
  unit: LegacyUnit;
  /** None where one tap adds the unit. */
  isSelected?: boolean;
  isTarget: boolean;
  onToggle: (unitId: number) => void;
  onOpen: (unit: LegacyUnit) => void;
};

/** A unit to be added, or one that leads to those below it. */
export function UA_UnitRow({ unit, isSelected, isTarget, onToggle, onOpen }: Props) {
  const name = I18N_slug(unit.name) ?? "";
  // Compared with undefined on purpose: false still means a checkbox, one that is not ticked.
  const checkbox = isSelected !== undefined && (
    <input
      type="checkbox"
      className="UA_UnitRow_checkbox"
      aria-label={name}
      checked={isSelected}
      onChange={() => onToggle(unit.id)}
    />
  );
  const content = (
    <>
      <span className="UA_UnitRow_image">
        <AppCore_CachedImage src={unit.data?.image} />
      </span>
      <span className="list-line">{name}</span>
      {!isTarget && UI_Icon("right")}
    </>
  );
  // Inside the label a tap anywhere on a target's row ticks it. For a unit that leads further,
  // checkbox and button stand side by side, so that ticking it does not open it too.
  return (
    <li id={`${unit.type}_${unit.id}`} className="clickable UA_UnitRow_root">
      {checkbox && isTarget ? (
        // biome-ignore lint/a11y/noLabelWithoutControl: the checkbox is in it
        <label className="UA_UnitRow_unit">
          {checkbox}
          {content}
        </label>
      ) : (
        <>
          {checkbox}
          <button type="button" className="UA_UnitRow_unit" onClick={() => onOpen(unit)}>
            {content}
          </button>
        </>
      )}
    </li>
  );
}
