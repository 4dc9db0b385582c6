/*
 * Lets people fill in the forms of one unit and either confirm or give up. While the page is open,
 * the answers live in the form of ActivityStore and in openAnswers; the units of the step change
 * only on confirming. Confirming checks the forms, writes them into the unit, merges the
 * exhaustive answers and then forgets the begun copy. Going back drops that copy instead.
 */
import type { ReactNode } from "react";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../../app-core/page/page.tsx";
import { UI_Icon } from "../../../app-core/ui/icon.tsx";
import { tellFailure } from "../../../app-core/ui/tell-failure.ts";
import { useOneRun } from "../../../app-core/use-one-run.ts";
import { Cust_isSingleLocationMode } from "../../../base/config/preferences.ts";
import { err } from "../../../base/log/crash-report.ts";
import { Form_canFinish } from "../../../domain/visits/forms/finish-forms.ts";
import { Form_send } from "../../../domain/visits/forms/form-state.ts";
import {
  Form_saveUnitSmartData,
  Form_withKnownAnswers,
} from "../../../domain/visits/forms/save-smart-answers.ts";
import {
  forgetBegunForms,
  giveUpBegunForms,
  keepBegunForms,
} from "../../../domain/visits/unit-form/begun-forms.ts";
import { openAnswers } from "../../../domain/visits/unit-form/open-unit-form.ts";
import { changeUnits } from "../../../domain/visits/unit-form/save-units.ts";
import { Rpts_mergeExhaustiveAnswers } from "../../../domain/visits/unit-report/exhaustive-answers.ts";
import { ActivityStore } from "../../../domain/visits/visit-store.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_slug, I18N_translate } from "../../../i18n/translate.ts";
import { fromHere } from "../../../router/from-here.ts";
import { Rout_back } from "../../../router/navigate.ts";
import { Rout_toUnitFormActivity } from "../../../router/routes/activity.ts";
import { Rout_toSmartDataUnit } from "../../../router/routes/smart-data.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { Form_FormComponent } from "../forms/form-component.tsx";
import { useKeptForms } from "../forms/use-kept-forms.ts";
import { StepBar } from "../steps/parts/step-bar.tsx";

type Props = { header: ReactNode; step: ActionType; unit: UnitInstance };

/** The forms of one unit. What is filled in counts when the tick confirms it. */
export function UF_UnitForm({ header, step, unit }: Props) {
  const { instanceId } = unit;
  useKeptForms(() => keepBegunForms(step, instanceId));
  const confirm = useOneRun(async () => {
    // Taken before the checks and saves, which may last a while, so that the later move starts
    // from this page.
    const goOn = fromHere();
    // Ends the run before anything is saved, and the page stays open with its answers.
    if (!(await Form_canFinish())) return;
    await tellFailure(async () => {
      await Form_send(async () => {
        // The order matters: the begun forms are forgotten last. If saving the unit or merging the
        // answers throws, that line is not reached and the begun copy is still there.
        await saveUnit(step, unit);
        await Rpts_mergeExhaustiveAnswers(openAnswers.get());
        await forgetBegunForms(instanceId);
      });
      goOn(Rout_toUnitFormActivity);
    });
  });
  // Does not wait for the clean-up: the page is left at once, and a failure of giveUpBegunForms
  // only goes to err.
  const giveUp = () => {
    giveUpBegunForms(instanceId).catch(err);
    Rout_back();
  };
  // While the camera is shown, Back closes it instead of giving up the forms, and there is no
  // confirm action. The update callback wraps openAnswers in an object because the change function
  // expects and returns one, then stores only the inner answers.
  return (
    <div className="UF_UnitForm">
      <Form_FormComponent
        units={[unit]}
        activityId={step.id}
        exhaustiveAnswerUpdate={(change) =>
          openAnswers.set(change({ exhaustiveAnswers: openAnswers.get() }).exhaustiveAnswers)
        }
      >
        {(view, isCameraShown, closeCamera) => (
          <AppCore__page__Page
            deps={Base_commonDeps()}
            header={
              <StepBar
                {...{ header, step }}
                title={<Title unit={unit} />}
                onBack={isCameraShown ? closeCamera : giveUp}
                onConfirm={isCameraShown ? undefined : () => void confirm()}
              />
            }
          >
            {view}
          </AppCore__page__Page>
        )}
      </Form_FormComponent>
    </div>
  );
}

async function saveUnit(step: ActionType, { instanceId }: UnitInstance): Promise<void> {
  const forms = ActivityStore.get().form?.forms ?? [];
  // changeUnits gets the full list, so the other units are passed along as they are. The forms are
  // wrapped in a list of one entry because a unit holds a list of lists: answerAt finds the first
  // question at forms[0][0].questions[0].
  const units = ActivityStore.get().displayUnits.map((one) =>
    one.instanceId === instanceId ? { ...one, forms: [Form_withKnownAnswers(forms)] } : one,
  );
  await changeUnits(step, units);
  // Started only after the units are saved and not awaited, so a failure here is logged and does
  // not undo or delay the confirmation.
  Form_saveUnitSmartData(
    forms,
    units.filter((one) => one.instanceId === instanceId),
  ).catch(err);
}

function Title({ unit: { unit } }: { unit: UnitInstance }) {
  // Only the first form gives its name to the title, even if the unit has several.
  const [form] = ActivityStore.get().form?.forms ?? [];
  const about = form ? I18N_slug(form.name) : I18N_translate("activity.form.noQuestions");
  const title = `${I18N_slug(unit.name)} - ${about}`;
  const location = ActivityStore.get().selectedStore;
  // The link to the unit's details needs a location id, so without a selected location the title
  // is plain text, as it is in single location mode.
  if (Cust_isSingleLocationMode() || !location) return title;
  return (
    <button
      type="button"
      className="UF_UnitForm_about"
      title={I18N_pickCurrent({ enGB: "Information" })}
      onClick={() => Rout_toSmartDataUnit(location.id, unit.id)}
    >
      {title} {UI_Icon("info")}
    </button>
  );
}
