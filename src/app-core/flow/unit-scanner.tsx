/*
 * Lets people pick a unit by scanning its code, and offers another try when no unit matches. The
 * first scan is left to the barcode button and a repeated one runs in `scanAgain`; both hand their
 * result to `take`, which picks the unit or opens the message. `haveBarcodes` tells whether
 * scanning makes sense for the given types of unit.
 */
import { useRef, useState } from "react";
import { Util_unexpected } from "../../base/util/errors.ts";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import type { CommonDeps } from "../common-deps.ts";
import { AppCore__ui__NoMatches } from "../ui/no-matches.tsx";
import { AppCore__unit__BarcodeButton } from "../unit/barcode-button.tsx";
import type { UnitScanResult } from "../unit/unit-scan.ts";
import type { BarcodeScan } from "./widget-contract.ts";
import "./elements/picks.css";

type Props = {
  deps: CommonDeps;
  /** A scan may pick one of these. */
  units: Unit[];
  scan: BarcodeScan["scan"];
  onPick: (unitId: number) => void;
};

const named = (name: string) => `AppCore__flow__ElementUnitSelect__${name}`;

/** Picks a unit by the code that is printed on it. */
export function UnitScanner(props: Props) {
  const { language } = props.deps;
  const latest = useRef(props); // the answer may have changed during a scan
  latest.current = props;
  const [noMatches, setNoMatches] = useState(false);

  // A cancelled scan changes nothing and shows no message.
  const take = (result: UnitScanResult) => {
    if (result.type === "Success") latest.current.onPick(result.unit.id);
    else if (result.type === "NotFound") setNoMatches(true);
    else if (result.type !== "Cancelled") Util_unexpected(result);
  };
  const scanAgain = async () => {
    // The message closes before the scan begins, and another miss opens it again.
    setNoMatches(false);
    // Read at the moment of the tap, so the scan looks among the units of the newest render.
    const { scan, units } = latest.current;
    take(await scan(units));
  };

  const close = () => setNoMatches(false);

  return (
    <div className={named("barcode")}>
      <span className={named("search-label")}>{I18N_pick(language, { enGB: "or search by" })}</span>
      <AppCore__unit__BarcodeButton
        deps={props.deps}
        units={props.units}
        barcodeScanForUnits={props.scan}
        onSelect={take}
        className={named("barcode-button")}
      >
        {I18N_pick(language, { enGB: "Barcode" })}
      </AppCore__unit__BarcodeButton>
      {noMatches && (
        <AppCore__ui__NoMatches
          language={language}
          actions={[
            { label: I18N_pick(language, { enGB: "Try again" }), color: "red", onClick: scanAgain },
            { label: I18N_pick(language, { enGB: "Close" }), color: "white", onClick: close },
          ]}
          onClose={close}
        />
      )}
    </div>
  );
}

/** Some types of unit have no code to scan. */
export async function haveBarcodes(
  unitTypes: number[],
  fetchUnitType: BarcodeScan["fetchUnitType"],
): Promise<boolean> {
  // The types are fetched side by side, and one failed fetch rejects the whole answer.
  const types = await Promise.all(unitTypes.map((id) => fetchUnitType(id)));
  // One type with a barcode lookup is enough: for types 1 and 2, of which only 2 has one, this is
  // true. An empty list gives false, and a type that is missing or has no options or lookup counts
  // as having no code.
  return types.some((type) => type?.options?.lookup?.some((lookup) => lookup.type === "barcode"));
}
