/*
 * Turns a typed or scanned code into a unit of the section's list and adds it to the report. A
 * scan only supplies the code and then takes the same path as typing.
 */
import { UI_okDialog } from "../../../../app-core/ui/dialog.tsx";
import { tellFailure } from "../../../../app-core/ui/tell-failure.ts";
import { Devi_scanBarcode } from "../../../../app-core/unit/scan-barcode.ts";
import { Logg_trackEvent } from "../../../../base/log/analytics.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import type { ReportSection } from "../../../../storage/rows/unit-report.ts";
import { ReportState } from "../../report-state.ts";
import { Rpts_addUnitsToReport } from "../add-units.ts";
import { Rpts_findUnitByCode, type UnitLookupOption } from "./find-unit.ts";

/** Adds the unit with the code to the section, or says that there is none. */
export function Rpts_codeLookup(
  section: ReportSection,
  option: UnitLookupOption,
  code: string,
  onFound: () => void,
): Promise<void> {
  Logg_trackEvent("Start", { label: "report.codeLookup" });
  // Remembered before the lookup, so that a late result neither adds a unit to another step nor
  // opens a dialog there.
  const step = ReportState.actionType.get();
  return tellFailure(async () => {
    const unit = await Rpts_findUnitByCode(section, option, code);
    if (ReportState.actionType.get() !== step) return; // the person has left
    if (unit) {
      // Started before onFound: the call runs at once as far as its own fromHere(), ahead of
      // whatever onFound does to the page. Its end is awaited afterwards, so tellFailure also
      // covers the adding.
      const added = Rpts_addUnitsToReport([unit.id], section.unitListId!);
      onFound();
      await added;
    } else {
      UI_okDialog(
        I18N_pickCurrent({ enGB: "No match" }),
        I18N_pickCurrent({ enGB: "We could not find a match" }),
      );
    }
  });
}

export async function Rpts_scanBarcode(
  section: ReportSection,
  option: UnitLookupOption,
  { scan = Devi_scanBarcode } = {},
): Promise<void> {
  Logg_trackEvent("Start", { label: "report.scanBarcode" });
  let code: string | undefined;
  try {
    code = await scan();
  } catch {
    return; // the person has been told
  }
  if (code !== undefined) await Rpts_codeLookup(section, option, code, () => {});
}
