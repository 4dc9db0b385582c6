/*
 * Prepares a device and a visit for tests. openDeviceWithShop comes first, as it opens the
 * databases and signs in; startVisit can then be called again and again, and plans a visit at the
 * shop before it starts it. The pieces refer to each other by fixed ids: the campaign to focus
 * list 1, the event to workflow 30, and the start to event "e1".
 */
import { acme, ann, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { Rout_followVisit } from "../../router/visit-location.ts";
import {
  IDB_actionTypesWrite,
  IDB_calendarEventsWrite,
  IDB_workflowsWrite,
} from "../../storage/legacy-db/repositories.ts";
import { store } from "../../storage/legacy-state/state-store.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";
import type { Location } from "../../storage/rows/location.ts";
import type { ActionType, Activity } from "../../storage/rows/workflow.ts";
import { Acti_startActivity } from "./start-visit.ts";
import { Acti_initialise } from "./visit.ts";
import { ActivityStore } from "./visit-store.ts";

const logger = new QuietClientLogger();

export const shop = { id: 12, locationId: 12, name: "Harbour shop" } as Location;

/** A signed-in device whose one campaign includes the shop. */
export async function openDeviceWithShop(): Promise<void> {
  await openDatabases();
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user: ann });
  store.dispatch({
    type: "RECEIVE_FOCUS_LISTS",
    data: [{ id: 1, locations: [{ id: shop.id, reports: [] }] }],
  });
  offerCampaigns(7);
  Rout_followVisit(() => ActivityStore.get().selectedStore?.id);
  await Acti_initialise(undefined);
}

/**
 * The dates span a century so that the campaigns are running whenever the tests are run. They
 * point to focus list 1, the one that holds the shop.
 */
export function offerCampaigns(...ids: number[]): void {
  const always = { startDate: "2000-01-01", endDate: "2100-01-01", focusLists: [1] };
  store.dispatch({
    type: "RECEIVE_CAMPAIGNS",
    data: ids.map((id) => ({ id, name: `Campaign ${id}`, ...always })),
  });
}

type Step = Partial<Activity> & Partial<Omit<ActionType, "id">> & { id: number };

/** Stores workflow 30 with these steps, and an event for it at the shop. */
export async function planVisit(steps: Step[], own: Partial<CalendarEvent> = {}): Promise<void> {
  // A step is split over two stores: its type, options and flow go here, its position and
  // dependencies into the workflow below, joined by the id.
  await IDB_actionTypesWrite(
    steps.map(({ id, type = "simple", options = {}, flow }) => ({
      id,
      name: `Step ${id}`,
      type,
      options,
      flow,
    })),
  );
  // Positions default to the ids, so steps 101, 102 and 103 come in that order. Other activity
  // fields given in a step, such as completed, are not passed on.
  const activities = steps.map(({ id, position = id, dependencies = [] }) => ({
    id,
    position,
    dependencies,
  }));
  await IDB_workflowsWrite(logger, [{ id: 30, name: "Visit", type: "task", activities }]);
  const date = new Date();
  // What a test passes in own wins over these defaults. With another id the event can be planned,
  // but startVisit would not find it, as it asks for "e1".
  await IDB_calendarEventsWrite([
    {
      id: "e1",
      location: shop.id,
      template: 30,
      startDate: date,
      endDate: date,
      meta: { new: true },
      ...own,
    },
  ]);
}

export async function startVisit(steps: Step[], own?: Partial<CalendarEvent>): Promise<void> {
  await planVisit(steps, own);
  await Acti_startActivity(logger, shop, "e1");
}
