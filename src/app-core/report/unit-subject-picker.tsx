/*
 * Lets a person pick the unit for a report from a dropdown or, where a scanner is given, by
 * barcode. The outer component first looks up the name of the unit type, and Picker then draws the
 * controls with or without that name. The choice itself lives with the caller: it comes in as
 * selectedUnitId, and both ways of choosing report to the same onSelect. The only state of its own
 * is whether the warning about an empty type has been taken away.
 */
import { type ReactNode, useState } from "react";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import { AppCore_tryRender, type GuardDeps } from "../error/try-render.tsx";
import type { renderCachedImage } from "../media/cached-image.tsx";
import { PromiseState_useOnMount } from "../ui/promise-state.tsx";
import { AppCore__ui__Warning } from "../ui/warning.tsx";
import { AppCore__unit__BarcodeButton } from "../unit/barcode-button.tsx";
import { AppCore__unit__UnitDropdown } from "../unit/unit-dropdown.tsx";
import type { UnitScanResult } from "../unit/unit-scan.ts";
import "./summary.css";

export type SummarySubjectPicker = {
  selectedUnitId: number | null;
  /** What the workflow asks for. */
  unitTypeId: number;
  /** Null clears the choice. */
  onSelect: (unitId: number | null) => void;
  /**
   * May give undefined or fail. The label then does without the name.
   */
  fetchUnitTypeName: (unitTypeId: number) => Promise<string | undefined>;
  units: Unit[];
  ancestors: Unit[];
  renderCachedImage: typeof renderCachedImage;
  /** On a device only. */
  barcodeScanForUnits?: (units: readonly Unit[]) => Promise<UnitScanResult>;
};

/** Lets people choose the unit that a report will be about. */
export function AppCore__report__UnitSubjectPicker(
  props: SummarySubjectPicker & { deps: GuardDeps },
): ReactNode {
  const { deps, unitTypeId, fetchUnitTypeName } = props;
  // The name is needed for the label alone, so a failed lookup must not block the choice. That is
  // why the rejected state is handled first and draws Picker without a name, where typeName.render
  // would otherwise decide what to show.
  const typeName = PromiseState_useOnMount(deps, () => fetchUnitTypeName(unitTypeId));
  return AppCore_tryRender(deps, () =>
    typeName.getState().status === "rejected" ? (
      <Picker {...props} />
    ) : (
      typeName.render((name) => <Picker {...props} typeName={name} />)
    ),
  );
}

/**
 * The selected id is passed to the dropdown only if it is among the units: 4 with an empty list
 * becomes null, though the caller is not told. A scan calls onSelect with the unit's id on success
 * and with null for every other result. The type name is put in by a function, because replace
 * would read signs such as $& in a plain string as a pattern.
 */
function Picker(props: SummarySubjectPicker & { deps: GuardDeps; typeName?: string }) {
  const { deps, typeName, units, ancestors, selectedUnitId, onSelect } = props;
  const { renderCachedImage, barcodeScanForUnits } = props;
  const { language } = deps;
  return (
    <div className="AppCore__report__UnitSubjectPicker">
      <div className="AppCore__report__UnitSubjectPicker__label">
        {typeName
          ? I18N_pick(language, { enGB: "{type} - Select one to start" }).replace("{type}", () => typeName)
          : I18N_pick(language, { enGB: "Select a report subject to start" })}
      </div>
      <AppCore__unit__UnitDropdown
        deps={deps}
        units={units}
        ancestors={ancestors}
        selectedUnitId={units.some(({ id }) => id === selectedUnitId) ? selectedUnitId : null}
        onSelect={onSelect}
        renderCachedImage={renderCachedImage}
        placeholder={I18N_pick(language, { enGB: "Select an option" })}
      />
      {barcodeScanForUnits && (
        <AppCore__unit__BarcodeButton
          deps={deps}
          units={units}
          barcodeScanForUnits={barcodeScanForUnits}
          onSelect={(result) => onSelect(result.type === "Success" ? result.unit.id : null)}
        >
          {I18N_pick(language, { enGB: "or search by " })}
          <b>{I18N_pick(language, { enGB: "Barcode" })}</b>
        </AppCore__unit__BarcodeButton>
      )}
      {units.length === 0 && <EmptyTypeWarning language={language} />}
    </div>
  );
}

/**
 * The warning comes back when it is mounted again, for example after the list of units was filled
 * and then became empty once more.
 */
function EmptyTypeWarning({ language }: { language: string }) {
  const [isHidden, setIsHidden] = useState(false);
  if (isHidden) return null;
  const message = I18N_pick(language, {
    enGB: "You can’t start this flow because the Unit type is empty. If you think that\nthere has been a mistake, please contact the task creator.",
  });
  return <AppCore__ui__Warning message={message} onClear={() => setIsHidden(true)} />;
}
