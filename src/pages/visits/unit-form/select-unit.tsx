/*
 * Shows the step's units section by section and lets people leave the step by Back or by the tick.
 * Both ways out run through one function: Back saves a report and goes, the tick first has to
 * finish the forms and stays here while something is lacking. The unit lists, the sections and
 * their collapsed state are read from ActivityStore at each render, so folding a section means
 * dispatching a new list of sections.
 */
import { type ReactNode, useLayoutEffect, useRef } from "react";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../../app-core/page/page.tsx";
import { NothingToDo } from "../../../app-core/ui/nothing-to-do.tsx";
import { AppCore__ui__Pulse } from "../../../app-core/ui/pulse.tsx";
import { UI_showSnackbar } from "../../../app-core/ui/snackbar.tsx";
import { tellFailure } from "../../../app-core/ui/tell-failure.ts";
import { useOneRun } from "../../../app-core/use-one-run.ts";
import { finishUnitForms } from "../../../domain/visits/unit-form/finish-units.ts";
import { UF_saveUnitFormReport } from "../../../domain/visits/unit-form/save-units.ts";
import { markedUnits } from "../../../domain/visits/unit-form/unfinished-units.ts";
import { Rpts_sectionUnits } from "../../../domain/visits/unit-report/unit-instances.ts";
import { Acti_dispatch, ActivityStore } from "../../../domain/visits/visit-store.ts";
import { I18N_slug, I18N_translate } from "../../../i18n/translate.ts";
import { fromHere } from "../../../router/from-here.ts";
import { Rout_toSelectAction } from "../../../router/routes/activity.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { StepBar } from "../steps/parts/step-bar.tsx";
import { Rpts_ReportSection } from "../unit-report/report-section.tsx";
import { Rpts_sectionLabel } from "../unit-report/section-label.ts";
import { UF_UnitFormTable } from "./unit-table.tsx";

type Props = { header: ReactNode; step: ActionType };

/** The units of the step, each with its forms. The step is done when none of them lacks anything. */
export function UF_SelectUnit({ header, step }: Props) {
  const template = ActivityStore.get().formTemplate;
  const page = useRef<HTMLDivElement>(null);
  // People go on with the next unit: among many, the table's top would be screens away from it.
  useLayoutEffect(() => {
    // The rows of the unit table carry the instance id as data-unit. When no row matches, the
    // optional call makes this do nothing.
    const last = ActivityStore.get().unitFormUnitId;
    page.current!.querySelector(`[data-unit="${last}"]`)?.scrollIntoView({ block: "center" });
  }, []);
  const leave = useOneRun((confirmed: boolean) =>
    tellFailure(async () => {
      // Called before the first await, so that "here" is this page and not wherever people are
      // once saving has ended.
      const goOn = fromHere();
      if (!confirmed) await UF_saveUnitFormReport(step);
      // On the way back nothing is checked, so the list is empty and the page is left even with
      // unfinished units. If a save throws, goOn below is not reached.
      const lacking = confirmed ? await finishUnitForms(step) : [];
      if (lacking.length > 0) {
        UI_showSnackbar(I18N_translate("activity.form.fillMissingFields"));
        return;
      }
      goOn(Rout_toSelectAction);
    }),
  );
  return (
    <div className="UF_SelectUnit" ref={page}>
      <AppCore__page__Page
        deps={Base_commonDeps()}
        header={
          <StepBar
            {...{ header, step }}
            title={I18N_slug(step.name)}
            onBack={() => void leave(false)}
            onConfirm={() => void leave(true)}
          />
        }
      >
        {template ? <Sections step={step} /> : <AppCore__ui__Pulse />}
      </AppCore__page__Page>
    </div>
  );
}

function Sections({ step }: { step: ActionType }) {
  // The assertion holds because the page renders this component only once formTemplate is there.
  // Just the first form supplies the columns, in line with answerAt, which also reads a unit's
  // first form.
  const [form] = ActivityStore.get().formTemplate!.forms;
  if (!form) return <NothingToDo />;
  const all = ActivityStore.get().displayUnits;
  return ActivityStore.get().sections.map((section) => {
    const units = Rpts_sectionUnits(section, all);
    // An empty section stays visible when units can be added to it, since the button for adding
    // them sits inside its table.
    if (units.length === 0 && !section.addUnits) return null;
    return (
      <Rpts_ReportSection
        key={section.name}
        name={section.name}
        label={Rpts_sectionLabel(section)}
        type={section.type}
        count={units.length}
        collapsed={section.collapse}
        onToggleCollapse={toggleSection}
      >
        <UF_UnitFormTable {...{ step, section, units, form }} unfinished={markedUnits.get()} />
      </Rpts_ReportSection>
    );
  });
}

function toggleSection(name: string): void {
  // Copies the section that is toggled instead of changing it in place; the others are passed on
  // as the same objects.
  const sections = ActivityStore.get().sections.map((section) =>
    section.name === name ? { ...section, collapse: !section.collapse } : section,
  );
  Acti_dispatch({ actionType: "SET_SECTIONS", data: sections });
}
