/*
 * Draws the scan button, or a pulse in its place while a scan is under way, so that no second scan
 * can start from it. A click runs the scanner and hands the text to `openScanned`, which moves to
 * another page or answers false. Only that false reaches the parent, through `onUnknownCode`.
 */
import { Base_Component } from "../../../app-core/base-component.tsx";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import {
  AppCore_stateCell,
  type PromiseState,
  PromiseState_cancelAll,
  PromiseState_controller,
  PromiseState_notTriggered,
} from "../../../app-core/ui/promise-state.tsx";
import { AppCore__ui__Pulse } from "../../../app-core/ui/pulse.tsx";
import { Devi_scanBarcode } from "../../../app-core/unit/scan-barcode.ts";
import { Plat_isDevice } from "../../../base/device/host.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { openScanned } from "./open-scanned.ts";

type Props = { onUnknownCode: () => void };

/** Scans a code and opens what it stands for. Only a device has a scanner. */
export class ScanButton extends Base_Component<Props, { scanState: PromiseState<void> }> {
  override state = { scanState: PromiseState_notTriggered as PromiseState<void> };
  readonly promiseManagers = {
    scan: PromiseState_controller<void>(Base_commonDeps, AppCore_stateCell(this, "scanState")),
  };

  override componentWillUnmount() {
    PromiseState_cancelAll(this.promiseManagers);
  }

  tryRender() {
    if (!Plat_isDevice()) return null;
    if (this.promiseManagers.scan.isInProgress()) {
      return (
        <div className="Srch_Page_scanning">
          <AppCore__ui__Pulse />
        </div>
      );
    }
    return (
      <button
        type="button"
        className="Srch_Page_scan-button"
        aria-label={I18N_pickCurrent({ enGB: "Scan a barcode" })}
        onClick={this.scan}
      >
        <img src="shared/images/barcode.svg" alt="" />
      </button>
    );
  }

  /**
   * An arrow function in a field keeps `this` when the button calls it.
   */
  private scan = () => {
    this.promiseManagers.scan.trigger(async () => {
      // A failed scan becomes undefined here and an empty text counts the same: nothing is opened,
      // and `onUnknownCode` stays uncalled, since no code was read that could be unknown.
      const text = await Devi_scanBarcode().catch(() => undefined); // the scanner itself has told the person
      if (text && !(await openScanned(text))) this.props.onUnknownCode();
    });
  };
}
