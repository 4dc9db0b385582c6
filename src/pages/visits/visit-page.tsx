/*
 * Draws the open visit, either as its list of steps or as the page of its current step, and keeps
 * the address in line with it. `openVisit` takes a snapshot from `ActivityStore`, and
 * `useShownVisit` holds the last one for drawing. `useOwnAddress` works on the live store instead,
 * so a visit that has ended no longer moves the address. Both the drawing and the address check
 * ask `stepOn` whether a page fits the current step, so a page that is drawn empty for want of a
 * step is also one that is led away from.
 */
import { type ReactNode, useEffect, useRef } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore_tryRenderPage } from "../../app-core/error/try-render.tsx";
import { usePageStore } from "../../app-core/use-page-store.ts";
import { Util_parseInteger } from "../../base/util/texts.ts";
import { Acti_visitRestored } from "../../domain/visits/visit.ts";
import { ActivityStore, hasOpenVisit } from "../../domain/visits/visit-store.ts";
import { Rout_replaceWithHome } from "../../router/home.ts";
import { Rout_replace } from "../../router/navigate.ts";
import type { RoutedPage } from "../../router/route.ts";
import {
  type ActivityPage,
  activityPageFromRoute,
  Rout_replaceSelectAction,
  unitFormModeFromRoute,
} from "../../router/routes/activity.ts";
import type { ActionType } from "../../storage/rows/workflow.ts";
import { Acti_FormActivity } from "./steps/form-activity.tsx";
import { Acti_NoteActivity } from "./steps/note-activity.tsx";
import { Acti_SelectAction } from "./steps/select-action.tsx";
import { ActivityTopBar } from "./steps/top-bar.tsx";
import { UF_UnitFormActivity } from "./steps/unit-form-activity.tsx";
import "./visit.css";

/** The open visit: its steps, and those of them that are done right there. */
export function Acti_ActivityPage(page: RoutedPage) {
  usePageStore(ActivityStore);
  const visit = useShownVisit();
  useOwnAddress(page);
  const isStepList = activityPageFromRoute(page.route) === "selectAction";
  const header = <ActivityTopBar locationName={visit?.location.name ?? ""} isStepList={isStepList} />;
  return (
    <div className="Acti_Activity">
      {AppCore_tryRenderPage(Base_commonDeps(), header, () => visit && bodyOf(page, visit, header))}
    </div>
  );
}

type Visit = NonNullable<ReturnType<typeof openVisit>>;

/**
 * There is a visit only when both the workflow and its location are set. `step` may still be
 * undefined, namely while no step is current.
 */
function openVisit() {
  const [workflow, location] = [ActivityStore.get().activity, ActivityStore.get().selectedStore];
  if (!workflow || !location) return undefined;
  return {
    workflow,
    location,
    actionTypes: ActivityStore.get().actionTypes,
    step: ActivityStore.get().currentAction,
  };
}

/** The open visit. When it has been sent, the page goes on showing it until the person is led on. */
function useShownVisit(): Visit | undefined {
  // A ref lasts as long as the mounted page, so a page opened after the visit has ended starts
  // with nothing and draws no body.
  const shown = useRef<Visit>(undefined);
  shown.current = openVisit() ?? shown.current;
  return shown.current;
}

/**
 * Leads away from addresses that say nothing about the open visit or its step, as after a restart of the app, or when
 * people go back to a step that is over.
 */
function useOwnAddress({ params, location, route }: RoutedPage): void {
  // Runs once per mount and waits for the stored visit, since before that an open visit could look
  // absent. A visit that ends later does not lead home from here. `isLeft` keeps a late answer
  // from moving people who have already gone to another page.
  useEffect(() => {
    let isLeft = false;
    void Acti_visitRestored.then(() => {
      if (!isLeft && !hasOpenVisit()) return Rout_replaceWithHome();
    });
    return () => {
      isLeft = true;
    };
  }, []);
  // Has no dependency list on purpose: the current step can change in the store while the address
  // stays the same, so each drawing is followed by a check.
  useEffect(() => {
    const visit = openVisit();
    if (!visit) return;
    const { id } = visit.location;
    const page = activityPageFromRoute(route);
    // The page is checked before the location, as the step list's address gets the right id
    // anyway.
    if (page !== "selectAction" && !stepOn(page, visit)) Rout_replaceSelectAction(id);
    else if (params.locationId !== String(id)) {
      // Swaps the id alone: with location 12, `/activity/99/unitFormActivity/addUnits/3` becomes
      // `/activity/12/unitFormActivity/addUnits/3`.
      Rout_replace(location.pathname.replace(/^\/activity\/[^/]*/, `/activity/${id}`), location.query);
    }
  });
}

/**
 * The pages on which each type of step is done. A type without an entry has no page here, so its
 * addresses lead back to the step list.
 */
const pagesOfStep: Record<string, ActivityPage[]> = {
  note: ["addNote"],
  form: ["addNote", "formActivity"],
  "unit-form": ["unitFormActivity"],
};

/** The current step, if it is done on that page. */
function stepOn(page: ActivityPage, { actionTypes, step }: Visit): ActionType | undefined {
  return actionTypes.find(({ id, type }) => id === step?.id && pagesOfStep[type]?.includes(page));
}

function bodyOf({ params, location, route }: RoutedPage, visit: Visit, header: ReactNode): ReactNode {
  const { workflow, actionTypes } = visit;
  const page = activityPageFromRoute(route);
  if (page === "selectAction") return <Acti_SelectAction {...{ header, workflow, actionTypes }} />;
  const actionType = stepOn(page, visit);
  // Nothing is drawn for the moment until `useOwnAddress` has replaced the address.
  if (!actionType) return null;
  if (actionType.type === "note") return <Acti_NoteActivity {...{ header, actionType }} />;
  if (actionType.type === "form") return <Acti_FormActivity {...{ header, actionType }} />;
  // Only `unit-form` is left, because `stepOn` finds no types beyond those in `pagesOfStep`. A
  // query of `1,2` gives `[1, 2]`. Without the filter, an absent `parentIds` would give `[0]`
  // instead of an empty list.
  return (
    <UF_UnitFormActivity
      header={header}
      actionType={actionType}
      subpage={unitFormModeFromRoute(route)}
      unitTypeId={Util_parseInteger(params.unitTypeId ?? "")}
      parentIds={(location.query.parentIds ?? "").split(",").filter(Boolean).map(Number)}
    />
  );
}
