/*
 * Draws a button that starts a barcode scan among the given units and hands the result to
 * `onSelect`. The promise state `barcodeState` decides what is seen: a pulse while a scan is in
 * progress, otherwise the button. A press triggers the controller, which works on that state
 * through a cell of the component. Unmounting cancels whatever the controller still has under way.
 */
import type { ReactNode } from "react";
import { Base_Component } from "../base-component.tsx";
import { classNames } from "../class-names.ts";
import { AppCore_tryRender, type GuardDeps } from "../error/try-render.tsx";
import {
  AppCore_stateCell,
  type PromiseState,
  PromiseState_cancelAll,
  PromiseState_controller,
  PromiseState_notTriggered,
} from "../ui/promise-state.tsx";
import { AppCore__ui__Pulse } from "../ui/pulse.tsx";
import type { UnitRef } from "./unit-ref.ts";
import "./unit.css";

type Props<Offered extends UnitRef, Result> = {
  deps: GuardDeps;
  /** A scan may pick one of these. */
  units: readonly Offered[];
  barcodeScanForUnits: (units: readonly Offered[]) => Promise<Result>;
  /**
   * Gets the result as it came, whatever it says: nothing here looks into it.
   */
  onSelect: (result: Result) => unknown;
  className?: string;
  children?: ReactNode;
};

export class AppCore__unit__BarcodeButton<Offered extends UnitRef, Result> extends Base_Component<
  Props<Offered, Result>,
  { barcodeState: PromiseState<void> }
> {
  override state = { barcodeState: PromiseState_notTriggered as PromiseState<void> };
  /**
   * The dependencies come through a function, so they can be read from the props of the moment,
   * not those of construction.
   */
  readonly promiseManagers = {
    barcodeState: PromiseState_controller<void>(
      () => this.props.deps,
      AppCore_stateCell(this, "barcodeState"),
    ),
  };

  override componentWillUnmount() {
    PromiseState_cancelAll(this.promiseManagers);
  }

  tryRender() {
    const { deps, units, className, children } = this.props;
    return AppCore_tryRender(deps, () => {
      if (this.promiseManagers.barcodeState.isInProgress()) {
        return (
          <div className="AppCore__unit__BarcodeButton_scanning">
            <AppCore__ui__Pulse />
          </div>
        );
      }
      const isDisabled = units.length === 0;
      return (
        <button
          type="button"
          className={classNames("AppCore__unit__BarcodeButton", isDisabled && "disabled", className)}
          disabled={isDisabled}
          onClick={this.scan}
        >
          <span className="AppCore__unit__BarcodeButton_image">
            <img className="AppCore__unit__BarcodeButton_img" src="shared/images/barcode.svg" alt="" />
          </span>
          <span className="AppCore__unit__BarcodeButton_text">{children}</span>
        </button>
      );
    });
  }

  private scan = () => {
    const { units, barcodeScanForUnits, onSelect } = this.props;
    this.promiseManagers.barcodeState.trigger(async () => {
      // Waiting for `onSelect` too keeps the pulse up until the result has been dealt with, and
      // makes its failure count like that of the scan.
      await onSelect(await barcodeScanForUnits(units));
    });
  };
}
