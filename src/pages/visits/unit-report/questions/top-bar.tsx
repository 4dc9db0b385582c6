/*
 * Draws the bar above the questions and carries out its two ways out, closing and looking up
 * information about a unit. Both wait for `keepOpenAnswer` before they navigate, but they differ
 * when it fails: `close` stops there, while `showSmartData` logs the error and goes on. In single
 * location mode there is just a close button; otherwise there is a back button, and an information
 * button unless the questions are about the location.
 */
import { useState } from "react";
import { Base_commonDeps } from "../../../../app-core/common-deps.ts";
import { AppBar } from "../../../../app-core/controls/app-bar.tsx";
import { IconButton } from "../../../../app-core/controls/icon-button.tsx";
import { AppCore__page__TopBar } from "../../../../app-core/page/top-bar.tsx";
import { AppCore__page__TopBarCloseButton } from "../../../../app-core/page/top-bar-buttons.tsx";
import { AppCore__page__TopBarTitle } from "../../../../app-core/page/top-bar-title.tsx";
import { AppCore__ui__BackIcon, AppCore__ui__InfoIcon } from "../../../../app-core/ui/icons.tsx";
import { tellFailure } from "../../../../app-core/ui/tell-failure.ts";
import { useOneRun } from "../../../../app-core/use-one-run.ts";
import { Cust_isSingleLocationMode } from "../../../../base/config/preferences.ts";
import { Logg_trackEvent } from "../../../../base/log/analytics.ts";
import { err } from "../../../../base/log/crash-report.ts";
import { ReportState } from "../../../../domain/visits/report-state.ts";
import { Rpts_leaveReport, Rpts_saveReport } from "../../../../domain/visits/unit-report/save-report.ts";
import { I18N_inCapitals } from "../../../../i18n/capitals.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { fromHere } from "../../../../router/from-here.ts";
import { Rout_replaceReportSelectProduct } from "../../../../router/routes/report.ts";
import { Rout_toSmartDataUnit } from "../../../../router/routes/smart-data.ts";
import { closeTopLayer } from "../../../../shared/layers.ts";
import { keepOpenAnswer } from "./keep-open-answer.ts";
import { Rpts_SmartDataUnitModal } from "./smart-data-unit-modal.tsx";

/** The bar above the questions. It leads out of them, and keeps everything that was answered. */
export function Rpts_ProcessFlowTopBar() {
  const [showModal, setShowModal] = useState(false);
  // `close` lets its errors through, and `tellFailure` is what brings them to the person.
  const onClose = useOneRun(() => tellFailure(close));
  const title = I18N_pickCurrent({ enGB: "Report" });
  const deps = Base_commonDeps();

  if (Cust_isSingleLocationMode()) {
    const closeButton = <AppCore__page__TopBarCloseButton onClick={onClose} />;
    return (
      <AppCore__page__TopBar deps={deps} leftButton={closeButton}>
        <AppCore__page__TopBarTitle deps={deps} header={I18N_inCapitals(title)} />
      </AppCore__page__TopBar>
    );
  }
  return (
    <>
      <AppBar
        title={title}
        left={
          <IconButton id="left-AppBar-button" label={I18N_pickCurrent({ enGB: "Back" })} onClick={onClose}>
            <AppCore__ui__BackIcon />
          </IconButton>
        }
        right={
          ReportState.processFlowType.get() !== "location" && (
            <IconButton
              id="right-AppBar-button"
              label={I18N_pickCurrent({ enGB: "Information" })}
              onClick={() => showSmartData(() => setShowModal(true))}
            >
              <AppCore__ui__InfoIcon color="currentColor" />
            </IconButton>
          )
        }
      />
      <Rpts_SmartDataUnitModal
        show={showModal}
        selectProduct={({ id }, { unit }) => Rout_toSmartDataUnit(id, unit.id)}
        hideModal={() => setShowModal(false)}
      />
    </>
  );
}

async function close(): Promise<void> {
  // If this closed a layer, the tap has done its work and the questions stay open.
  if (closeTopLayer()) return;
  // Taken before the first wait, because the person may have gone elsewhere by the time the saving
  // is over.
  const goOn = fromHere();
  // A failure here rejects `close`, so neither of the ways below is taken and the person stays
  // with the answer.
  await keepOpenAnswer();
  if (ReportState.processFlowType.get() === "units") {
    // Each answer has brought the report up to date, and saved it.
    Logg_trackEvent("Start", { label: "report.saveActionUnitsToReport" });
    goOn(Rout_replaceReportSelectProduct);
  } else {
    // Questions about the location are saved here as a whole. The save comes before leaving, so a
    // failed one keeps the person on the page.
    await Rpts_saveReport();
    goOn(Rpts_leaveReport);
  }
}

/**
 * `choose` opens the dialog and is called just when several units are selected. One unit leads
 * directly to its information, and with none the tap leads nowhere.
 */
async function showSmartData(choose: () => void): Promise<void> {
  const goOn = fromHere();
  try {
    await keepOpenAnswer();
  } catch (error) {
    // Logged and not thrown again: the information opens even if the answer could not be kept.
    err(error, { tags: { context: "failed to save form on smartdata nav" } });
  }
  try {
    const [first, ...others] = ReportState.actionUnits.get();
    if (others.length > 0) goOn(choose);
    else if (first) goOn(() => Rout_toSmartDataUnit(ReportState.location.get()!.id, first.unit.id));
  } catch (error) {
    err(error, { tags: { context: "failed to navigate to smartdata" } });
  }
}
