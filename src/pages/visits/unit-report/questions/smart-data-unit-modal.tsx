/*
 * Lists the selected units as buttons in a dialog and reports which one was tapped. The units and
 * the location come from the report state, while the caller decides whether the dialog is open and
 * what a choice leads to.
 */
import { FlatButton } from "../../../../app-core/controls/button.tsx";
import { Dialog } from "../../../../app-core/controls/dialog.tsx";
import { ReportState } from "../../../../domain/visits/report-state.ts";
import type { ReportLocation } from "../../../../domain/visits/unit-report/report-location.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { I18N_slug } from "../../../../i18n/translate.ts";
import type { UnitInstance } from "../../../../storage/rows/unit-report.ts";

type Props = {
  show: boolean;
  /**
   * Called with the location as it is at the tap, which must be set by then. A choice does not
   * call `hideModal`; closing is left to the caller.
   */
  selectProduct: (location: ReportLocation, unit: UnitInstance) => void;
  hideModal: () => void;
};

/** Asks which of the selected units the person wants to know more about. */
export function Rpts_SmartDataUnitModal({ show, selectProduct, hideModal }: Props) {
  return (
    <Dialog
      open={show}
      title={I18N_pickCurrent({ enGB: "Select a unit for more information" })}
      onRequestClose={hideModal}
      actions={<FlatButton label={I18N_pickCurrent({ enGB: "Close" })} onClick={hideModal} />}
    >
      {ReportState.actionUnits.get().map((unit) => (
        <FlatButton
          key={unit.instanceId}
          fullWidth
          label={I18N_slug(unit.unit.name)}
          onClick={() => selectProduct(ReportState.location.get()!, unit)}
        />
      ))}
    </Dialog>
  );
}
