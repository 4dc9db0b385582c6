import { Plat_isAndroid } from "../../base/device/host.ts";
import { Plat_saveRecoveryPath } from "../../base/device/recovery.ts";
import { heldValue } from "../../base/held-value.ts";
import { Rout_readAddress } from "../../router/find-route.ts";
import { hashHistory } from "../../router/history.ts";
import { Rout_withQuery } from "../../router/navigate.ts";
import { Rout_toSelectAction, Rout_toUnitFormActivity } from "../../router/routes/activity.ts";
import { Rout_toReportSelectProduct } from "../../router/routes/report.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { ReportState, Rpts_loadCaches } from "./report-state.ts";
import { openAnswers } from "./unit-form/open-unit-form.ts";
import { markedUnits } from "./unit-form/unfinished-units.ts";
import { Rpts_keepOpenForm } from "./unit-report/save-form.ts";
import { Acti_visitRestored } from "./visit.ts";
import { ActivityStore } from "./visit-store.ts";

// Android may end the app while its camera is open. The pages of a visit are then brought back as they were.

const ofVisit = (key: keyof ReturnType<typeof ActivityStore.get>) => ({
  get: () => ActivityStore.get()[key],
  set: ActivityStore.setter(key),
});

const shown: Record<string, { get(): unknown; set(value: any): void }> = {
  ...ReportState,
  step: ofVisit("currentAction"),
  form: ofVisit("form"),
  sections: ofVisit("sections"),
  displayUnits: ofVisit("displayUnits"),
  formTemplate: ofVisit("formTemplate"),
  unitFormUnitId: ofVisit("unitFormUnitId"),
  unitFormAnswers: openAnswers,
  markedUnits,
};

const reopened = heldValue<{ address: string; photos?: number[] } | null>(() => null);

/** Call it before the camera opens for an element of the page. `photos` are those that nobody has confirmed yet. */
export async function keepOpenCapture(element: string, photos?: number[]): Promise<void> {
  const visitId = ActivityStore.get().visitId;
  if (!visitId || !Plat_isAndroid()) return;
  await Rpts_keepOpenForm();
  const { pathname } = Rout_readAddress(hashHistory.current());
  const address = Rout_withQuery(pathname, { elementToRecover: element });
  const values = Object.entries(shown).map(([name, value]) => [name, value.get()]);
  await DB_lookup("openCapture").set({
    visitId,
    address,
    photos,
    shown: Object.fromEntries(values),
  });
  await Plat_saveRecoveryPath(address);
}

/** Makes the address ready to be opened again, if a visit's page had opened the camera there. */
export async function reopenCapture(address: string): Promise<void> {
  const kept = await DB_lookup("openCapture").get();
  if (kept?.address !== address) return;
  await DB_lookup("openCapture").set(null); // only once: from now on people change what it shows
  await Acti_visitRestored;
  if (ActivityStore.get().visitId !== kept.visitId) return;
  await Rpts_loadCaches();
  // An earlier version may have kept fewer of them.
  for (const [name, value] of Object.entries(kept.shown)) shown[name]?.set(value);
  reopened.set(kept);
  goPastEarlierPages(address);
}

/** Opens the pages by way of which the person had come, one after another: the way back leads to them. */
function goPastEarlierPages(address: string): void {
  Rout_toSelectAction();
  const { pathname } = Rout_readAddress(address);
  if (pathname.startsWith("/report/") && ReportState.actionType.get()?.type === "report") {
    Rout_toReportSelectProduct();
  }
  if (pathname.endsWith("/unitFormActivity/form")) Rout_toUnitFormActivity();
}

/** The photos that were on the page, once. */
export function takeReopenedPhotos(): number[] | undefined {
  const kept = reopened.get();
  reopened.reset();
  return kept?.address === hashHistory.current() ? kept.photos : undefined;
}
