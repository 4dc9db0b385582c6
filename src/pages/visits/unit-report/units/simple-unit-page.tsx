/*
 * Lists the units by section, and a tap on one goes straight to Rpts_toggleSimpleUnit: there is no
 * selection and no option bar. The page draws what currentReport holds, and its tags show what is
 * said of a unit. On the tick, finishStep is handed answersOfUnits, which gathers the answers from
 * ReportState. StepTopBar gets no onRefused, so this page never holds the tick back.
 */
import type { ReactNode } from "react";
import { Base_commonDeps } from "../../../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../../../app-core/page/page.tsx";
import { NothingToDo } from "../../../../app-core/ui/nothing-to-do.tsx";
import { tellFailure } from "../../../../app-core/ui/tell-failure.ts";
import { Util_findById, Util_sorted } from "../../../../base/util/collections.ts";
import { ReportState, Rpts_toggleSectionCollapse } from "../../../../domain/visits/report-state.ts";
import type { VisitAnswers } from "../../../../domain/visits/unit-report/exhaustive-answers.ts";
import {
  Rpts_compareByListOrdering,
  Rpts_sectionUnits,
} from "../../../../domain/visits/unit-report/unit-instances.ts";
import { finishStep } from "../../../../domain/visits/unit-report/units/leave-step.ts";
import { simpleAnswers } from "../../../../domain/visits/unit-report/units/simple-answers.ts";
import { Rpts_toggleSimpleUnit } from "../../../../domain/visits/unit-report/units/toggle-simple-unit.ts";
import { I18N_slug } from "../../../../i18n/translate.ts";
import type { UnitType } from "../../../../storage/rows/legacy-unit.ts";
import type { UnitInstanceId, UnitReport } from "../../../../storage/rows/unit-report.ts";
import type { ActionType } from "../../../../storage/rows/workflow.ts";
import { Rpts_addUnitButtons } from "../adding/add-unit-buttons.tsx";
import { ReportButton } from "../report-button.tsx";
import { Rpts_ReportSection } from "../report-section.tsx";
import { Rpts_sectionLabel } from "../section-label.ts";
import { StepTopBar } from "./step-top-bar.tsx";
import { TileList } from "./tile-list.tsx";

type Props = {
  actionType: ActionType;
  currentReport: UnitReport;
  unitTypes: readonly UnitType[];
  header: ReactNode;
};

/**
 * Stands outside the component, so each button gets the same function at every render. Nothing
 * waits for the promise; tellFailure deals with a toggle that fails.
 */
const toggle = (id: UnitInstanceId) => void tellFailure(() => Rpts_toggleSimpleUnit(id));

/** Asks one thing about each unit: a tap turns the answer round. */
export function Rpts_SimpleUnit({ actionType, currentReport, unitTypes, header }: Props) {
  const { sections, units } = currentReport;
  const targetType = Util_findById(unitTypes, actionType.options?.targetUnitTypeId);
  // A section without units stays if units can be added to it, since its add buttons are the only
  // way to fill it from here. The sections keep the order of the report.
  const shown = sections
    .map((section) => ({ section, listed: Rpts_sectionUnits(section, units) }))
    .filter(({ section, listed }) => listed.length > 0 || section.addUnits);
  return (
    <div className="Rpts_SimpleUnit">
      <AppCore__page__Page
        deps={Base_commonDeps()}
        header={
          <>
            {header}
            <StepTopBar actionType={actionType} onFinish={() => finishStep(answersOfUnits)} />
          </>
        }
      >
        {shown.length === 0 && <NothingToDo />}
        {shown.map(({ section, listed }) => (
          <Rpts_ReportSection
            key={section.name}
            name={section.name}
            label={Rpts_sectionLabel(section)}
            type={section.type}
            count={listed.length}
            collapsed={section.collapse}
            onToggleCollapse={Rpts_toggleSectionCollapse}
          >
            <TileList>
              {section.addUnits && Rpts_addUnitButtons(section, targetType)}
              {Util_sorted(listed, Rpts_compareByListOrdering).map(({ instanceId, unit, infoPills }) => (
                <ReportButton
                  key={instanceId}
                  unitId={instanceId}
                  onClick={toggle}
                  image={unit.data?.image}
                  primaryText={I18N_slug(unit.name)}
                  tags={infoPills}
                  tagsPosition="bottom-right"
                />
              ))}
            </TileList>
          </Rpts_ReportSection>
        ))}
      </AppCore__page__Page>
    </div>
  );
}

/** What the visit gets: the answers of the units that the page shows. */
function answersOfUnits(): VisitAnswers {
  // Reads the state when it is called, not the currentReport of some render, so it takes the
  // answers as they stand by then. Without a report both lists are empty, and simpleAnswers gets
  // no units.
  const { units = [], sections = [] } = ReportState.report.get() ?? {};
  // A unit can be in the report without standing in a section, and then people never saw it here.
  // With sections that list a, b and b, and units a, b and c, the set holds a and b: c is left
  // out, and b counts once because the filter runs over the units. Collapsed sections count too.
  const placed = new Set(sections.flatMap(({ sectionProducts }) => sectionProducts));
  const shown = units.filter(({ instanceId }) => placed.has(instanceId));
  // The step must still be set at this point: the exclamation mark only quiets the type check, and
  // reading the id of nothing would throw.
  return simpleAnswers(ReportState.actionType.get()!.id, shown);
}
