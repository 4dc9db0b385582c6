import { Base_commonDeps } from "../../app-core/common-deps.ts";
import type { Demos } from "../../app-core/demo.tsx";
import { AppCore__unit__BarcodeButton } from "../../app-core/unit/barcode-button.tsx";
import { Unit_lookupByBarcode } from "../../domain/workflows/unit-barcode.ts";
import { rowDemos } from "./row-demos.tsx";

export const todoDemos: Demos = {
  "todo-item": rowDemos,

  "unit-barcode": ({ units }) =>
    units.render((loaded) => (
      <div className="UI_Playground_box">
        <AppCore__unit__BarcodeButton
          deps={Base_commonDeps()}
          units={loaded}
          barcodeScanForUnits={Unit_lookupByBarcode}
          onSelect={(result) => alert(JSON.stringify(result))}
        >
          or search by <b>Barcode</b>
        </AppCore__unit__BarcodeButton>
      </div>
    )),
};
