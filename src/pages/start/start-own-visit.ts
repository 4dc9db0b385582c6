import { UI_okDialog } from "../../app-core/ui/dialog.tsx";
import type { Logger } from "../../base/log/logger.ts";
import { Cale_addLocalEvent } from "../../domain/planner/calendar-events.ts";
import type { ScheduledInstanceView } from "../../domain/todo/scheduled-instances.ts";
import { Acti_startActivity } from "../../domain/visits/start-visit.ts";
import { Acti_cancelCurrentActivity, Acti_followOpenVisit } from "../../domain/visits/visit.ts";
import { ActivityStore, hasOpenVisit } from "../../domain/visits/visit-store.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { fromHere, type GoOn } from "../../router/from-here.ts";
import { IDB_locationKeysReadAll, IDB_locationRead } from "../../storage/legacy-db/repositories.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { Rpts_confirmOverrideOpenReport } from "./open-report-warning.tsx";

const collaborators = {
  /** After a restart the open visit may not be read yet when the first page shows. Another tab may have begun one. */
  isReady: Acti_followOpenVisit as () => Promise<unknown>,
  visitLocation: WF_visitLocation,
  visit: {
    hasCurrentActivity: hasOpenVisit,
    getSelectedStore: (): { name: string } | undefined => ActivityStore.get().selectedStore,
  },
  confirmOverride: Rpts_confirmOverrideOpenReport,
  cancelVisit: Acti_cancelCurrentActivity,
  addEvent: Cale_addLocalEvent,
  readLocation: IDB_locationRead,
  startVisit: Acti_startActivity,
};

type ScheduledVisit = {
  scheduledInstance: ScheduledInstanceView;
  teamDoneFor: number | undefined;
};

/**
 * Starts a visit at the person's own location, unless they would rather keep the one that is open, or have gone
 * elsewhere before they could be asked. Tells whether it was started.
 */
export async function WF_startActivityWorkflow(
  logger: Logger,
  procedureId: number | undefined,
  workflow: Pick<Workflow, "id">,
  scheduled?: ScheduledVisit,
  deps: Partial<typeof collaborators & { goOn: GoOn }> = {},
): Promise<boolean> {
  const use = { goOn: fromHere(), ...collaborators, ...deps };
  await use.isReady();
  const locationId = await use.visitLocation();
  if (use.visit.hasCurrentActivity()) {
    if (!use.goOn()) return false; // elsewhere the question could take the place of a dialog in which they write
    if (!(await use.confirmOverride(logger, use.visit.getSelectedStore()!))) return false;
    await use.cancelVisit();
  }
  const event = await use.addEvent(logger, new Date(), locationId, workflow.id, procedureId);
  const location = await use.readLocation(locationId);
  const { scheduledInstance, teamDoneFor } = scheduled ?? {};
  const origin = scheduledInstance?.origin?.report;
  await use.startVisit(logger, location!, event.id, scheduledInstance, teamDoneFor, origin, use.goOn);
  return true;
}

/** The first location on the device. */
export async function WF_visitLocation({
  readLocationIds = IDB_locationKeysReadAll,
  tell = UI_okDialog,
} = {}): Promise<number> {
  const [first] = await readLocationIds();
  if (first !== undefined) return first;
  tell(
    I18N_pickCurrent({ enGB: "Something went wrong" }),
    I18N_pickCurrent({
      enGB: "You don't have any locations. You must set up a location to start a workflow. Please contact your administrator",
    }),
  );
  throw new Error("No locations exist");
}
