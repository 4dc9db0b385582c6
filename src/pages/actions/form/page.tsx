/*
 * Holds the state of the action form, from loading to saving. The loaded values live in one
 * promise state that the fields then change, and the save has a state of its own. The status of
 * the save picks what is drawn: the fields, a pulse while it runs, or the way out once it is done.
 * A failed save leads back to the fields with the values intact.
 */
import { useState } from "react";
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../../app-core/page/page.tsx";
import { AppCore__page__TopBar } from "../../../app-core/page/top-bar.tsx";
import { AppCore__page__TopBarBackButton } from "../../../app-core/page/top-bar-buttons.tsx";
import { AppCore__page__TopBarTitle } from "../../../app-core/page/top-bar-title.tsx";
import { AppCore__ui__GoOn } from "../../../app-core/ui/go-on.tsx";
import { Todo_LightningIcon } from "../../../app-core/ui/lightning-icon.tsx";
import { PromiseState_useOnMount, PromiseState_useState } from "../../../app-core/ui/promise-state.tsx";
import { AppCore__ui__Pulse } from "../../../app-core/ui/pulse.tsx";
import { useUnsaved } from "../../../app-core/ui/use-unsaved.ts";
import type { ProcedureWorkflowPair } from "../../../domain/workflows/procedure-workflows.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { Rout_toNotFound } from "../../../router/navigate.ts";
import { ActionFields } from "./fields.tsx";
import { type ActionFormValues, newAction } from "./values.ts";
import "./action-form.css";

type Props = {
  deps: CommonDeps;
  /** Loads the action to change, or null when it can no longer be changed. Without this the action is a new one. */
  fetchAction?: () => Promise<ActionFormValues | null>;
  onGone?: () => void;
  /** The workflows that can be asked for. Without this none can. */
  fetchWorkflowProcedurePairs?: () => Promise<ProcedureWorkflowPair[]>;
  /** Saves the action. When it fails, everything that was entered is still there. */
  onDone: (values: ActionFormValues) => Promise<unknown>;
  doneLabel: string;
  /** Leaves the page, also after the action was saved. */
  onBack: () => void;
};

/** Raises a follow-up action, or changes one. */
export function AppCore__action__ActionFormPage(props: Props) {
  // Without fetchAction a fresh action takes the same path as a loaded one, so the rest need not
  // tell them apart.
  const { deps, fetchAction = async () => newAction(), onGone = Rout_toNotFound, onDone, onBack } = props;
  const action = PromiseState_useOnMount<ActionFormValues | null>(deps, fetchAction);
  const saving = PromiseState_useState<unknown>(deps);
  const { status } = saving.getState();
  const [isChanged, setChanged] = useState(false);
  // The guard is on when something was changed and no save is running or done. After a failed save
  // it is on again, since the changes are still not stored. The back button and Cancel both go
  // through leave.
  const leave = useUnsaved(isChanged && ["not-triggered", "rejected"].includes(status), onBack);

  const title = I18N_pick(deps.language, { enGB: "Action" });
  const header = (
    <AppCore__page__TopBar deps={deps} leftButton={<AppCore__page__TopBarBackButton onClick={leave} />}>
      <div className="AppCore__action__ActionFormPage__title">
        <Todo_LightningIcon />
        <AppCore__page__TopBarTitle deps={deps} header={title} />
      </div>
    </AppCore__page__TopBar>
  );
  return (
    <AppCore__page__Page deps={deps} header={header} hideFooter>
      {action.render((values) => {
        if (!values) return <AppCore__ui__GoOn to={onGone} />;
        // The fields are gone while saving, so nothing can be edited or sent twice. The entered
        // values outlast this because they are kept in action, not in the fields.
        if (status === "in-progress") return <AppCore__ui__Pulse />;
        if (status === "resolved") return <AppCore__ui__GoOn to={onBack} />;
        // The props are spread first, so that the onBack and onDone below replace those of the
        // page. A failed save needs no handling in the catch, as the "rejected" status already
        // makes the message appear.
        return (
          <ActionFields
            {...props}
            values={values}
            hasFailed={status === "rejected"}
            onBack={leave}
            onChange={(changes) => {
              setChanged(true);
              // Merges into the latest known values and not into those of this render, so that two
              // quick changes do not undo each other.
              void action.update((known) => known && { ...known, ...changes });
            }}
            onDone={() => void saving.trigger(() => onDone(values)).catch(() => {})}
          />
        );
      })}
    </AppCore__page__Page>
  );
}
