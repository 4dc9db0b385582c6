/*
 * Lists the units of a report by section and lets people act on them in one of two ways. Usually a
 * tap selects or deselects a unit, and the option bar then starts a mode for the whole selection.
 * In a step with a single tap, the tap selects that unit alone and starts the only mode at once,
 * without a bar. The selection lives in ReportState, not in this component. While the completion
 * criteria are not met, the tick opens a dialog that tells them instead of finishing the step.
 */
import { type ReactNode, useEffect, useMemo, useState } from "react";
import { Base_commonDeps } from "../../../../app-core/common-deps.ts";
import { FlatButton } from "../../../../app-core/controls/button.tsx";
import { Dialog } from "../../../../app-core/controls/dialog.tsx";
import { AppCore__page__Page } from "../../../../app-core/page/page.tsx";
import { NothingToDo } from "../../../../app-core/ui/nothing-to-do.tsx";
import { tellFailure } from "../../../../app-core/ui/tell-failure.ts";
import { useOneRun } from "../../../../app-core/use-one-run.ts";
import { ReportState, Rpts_emitChange } from "../../../../domain/visits/report-state.ts";
import {
  Rpts_completionText,
  Rpts_isCompletionMet,
} from "../../../../domain/visits/unit-report/completion.ts";
import { Rpts_sectionUnits } from "../../../../domain/visits/unit-report/unit-instances.ts";
import { finishStep } from "../../../../domain/visits/unit-report/units/leave-step.ts";
import {
  Rpts_selectUnit,
  Rpts_toggleUnitSelection,
} from "../../../../domain/visits/unit-report/units/select-units.ts";
import { I18N_translate } from "../../../../i18n/translate.ts";
import type { UnitType } from "../../../../storage/rows/legacy-unit.ts";
import type { ReportSection, UnitInstance, UnitReport } from "../../../../storage/rows/unit-report.ts";
import type { ActionType } from "../../../../storage/rows/workflow.ts";
import { InfoWindow } from "./info-window.tsx";
import { OptionBar } from "./option-bar.tsx";
import { isReportMode, type ReportMode, reportModes } from "./report-modes.ts";
import { StepTopBar } from "./step-top-bar.tsx";
import { UnitSection } from "./unit-section.tsx";

type Props = {
  actionType: ActionType;
  currentReport: UnitReport;
  /** The selected units. */
  actionUnits: readonly UnitInstance[];
  unitTypes: readonly UnitType[];
  header: ReactNode;
};

/** The units that a step reports on. People choose some, and say what is to be said about them together. */
export function Rpts_SelectProduct({ actionType, currentReport, actionUnits, unitTypes, header }: Props) {
  const [infoSection, setInfoSection] = useState<ReportSection>();
  const [isRefused, setIsRefused] = useState(false);
  const closeRefusal = () => setIsRefused(false);
  const { reportModes: modes = [], selectUnitSingleClick } = actionType.options ?? {};
  // Both conditions are needed: with "photo" and "note" on offer a tap could not tell which one to
  // start, so the units are then selected as usual, even if the option is set.
  const isSingleTap: boolean = modes.length === 1 && selectUnitSingleClick === true;
  // One tap at a time: another must not change the selection while the first one is still being followed.
  const act = useOneRun(tellFailure);
  // Shares act with the taps on units, so a mode that is being started and a change of the
  // selection don't run side by side. The async wrapper makes an error thrown by start a rejected
  // promise, like one from the modes that wait.
  const start = (mode: ReportMode) => act(async () => reportModes[mode].start());

  // A single tap leaves its unit in the shared selection. Emptying it when the page opens keeps
  // that unit from showing as selected when people come back. The change is announced after the
  // set, so that those who listen read the empty list.
  useEffect(() => {
    if (!isSingleTap) return;
    ReportState.actionUnits.set([]);
    Rpts_emitChange();
  }, [isSingleTap]);
  // Kept in state so that the tiles get the same function at each render. It therefore holds the
  // isSingleTap and modes of the first render. In a single tap the old selection goes first, so
  // that the mode starts with the tapped unit alone, and start is awaited so that act counts as
  // running until it is done.
  const [tap] = useState(() => (unit: UnitInstance) => {
    void act(async () => {
      if (!isSingleTap) return Rpts_toggleUnitSelection(unit);
      ReportState.actionUnits.set([]);
      Rpts_selectUnit(unit);
      if (isReportMode(modes[0])) await reportModes[modes[0]].start();
    });
  });

  // Worked out again only for another report object; a report changed in place would leave the old
  // sections on the page.
  const sections = useMemo(() => shownSections(currentReport), [currentReport]);
  return (
    <div className="Rpts_SelectProduct">
      <AppCore__page__Page
        deps={Base_commonDeps()}
        header={
          <>
            {header}
            <StepTopBar
              actionType={actionType}
              onFinish={finishStep}
              onRefused={Rpts_isCompletionMet() ? undefined : () => setIsRefused(true)}
            />
          </>
        }
        footer={!isSingleTap && <OptionBar modes={modes} isActive={actionUnits.length > 0} onStart={start} />}
      >
        {sections.length === 0 && <NothingToDo />}
        {sections.map(({ section, units }) => (
          <UnitSection
            key={section.name}
            {...{ section, units, actionType, unitTypes, isSingleTap }}
            onTap={tap}
            onInfo={setInfoSection}
          />
        ))}
      </AppCore__page__Page>
      <InfoWindow section={infoSection} onClose={() => setInfoSection(undefined)} />
      <Dialog
        open={isRefused}
        title={I18N_translate("report.completionCriteria.title")}
        onRequestClose={closeRefusal}
        actions={
          <FlatButton primary keyboardFocused label={I18N_translate("common.ok")} onClick={closeRefusal} />
        }
      >
        {Rpts_completionText()}
      </Dialog>
    </div>
  );
}

/** The sections that have units, or to which some can be added. The section of finished units comes last. */
function shownSections({ sections, units }: UnitReport) {
  // The finished section is known by its label, not by its name or place. Both filters keep the
  // order they find, so A, finished, B becomes A, B, finished.
  const isFinished = ({ label }: ReportSection) => label === "report.finished";
  return [...sections.filter((section) => !isFinished(section)), ...sections.filter(isFinished)]
    .map((section) => ({ section, units: Rpts_sectionUnits(section, units) }))
    .filter((shown) => shown.units.length > 0 || shown.section.addUnits);
}
