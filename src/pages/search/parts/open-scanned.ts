import { Unit_findByBarcode } from "../../../domain/workflows/unit-barcode.ts";
import { Rout_push } from "../../../router/navigate.ts";
import { Rout_toUnitContent } from "../../../router/routes/unit.ts";

const pathPrefix = "quelby-path:";

/** Opens the page or the unit that a scanned text stands for. False when it stands for neither. */
export async function openScanned(text: string, { findUnit = Unit_findByBarcode } = {}): Promise<boolean> {
  if (text.startsWith(pathPrefix)) {
    Rout_push(text.slice(pathPrefix.length).trim(), {});
    return true;
  }
  const unit = await findUnit(text);
  if (unit) Rout_toUnitContent(unit.id, {});
  else console.log(`Do not recognize barcode: ${text}`);
  return !!unit;
}
