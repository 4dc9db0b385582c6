import { Plat_isAndroid } from "../../base/device/host.ts";
import { Plat_saveRecoveryPath } from "../../base/device/recovery.ts";
import { heldValue } from "../../base/held-value.ts";
import { Rout_readAddress } from "../../router/find-route.ts";
import { hashHistory } from "../../router/history.ts";
import { Rout_withQuery } from "../../router/navigate.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { ReportState, Rpts_loadCaches } from "./report-state.ts";
import { openAnswers } from "./unit-form/open-unit-form.ts";
import { Rpts_keepOpenForm } from "./unit-report/save-form.ts";
import { Acti_visitRestored } from "./visit.ts";
import { ActivityStore } from "./visit-store.ts";

// Android may end the app while its camera is open. The pages of a visit are then brought back as they were.

const shown: Record<string, { get(): unknown; set(value: any): void }> = {
  ...ReportState,
  step: { get: ActivityStore.getCurrentAction, set: ActivityStore.setCurrentAction },
  form: { get: ActivityStore.getForm, set: ActivityStore.setForm },
  sections: { get: ActivityStore.getSections, set: ActivityStore.setSections },
  displayUnits: { get: ActivityStore.getDisplayUnits, set: ActivityStore.setDisplayUnits },
  formTemplate: { get: ActivityStore.getFormTemplate, set: ActivityStore.setFormTemplate },
  unitFormUnitId: { get: ActivityStore.getUnitFormUnitId, set: ActivityStore.setUnitFormUnitId },
  unitFormAnswers: openAnswers,
};

const reopenedPhotos = heldValue<number[] | undefined>(() => undefined);

/** Before the camera opens for an element of the page, on which there are photos that nobody has confirmed yet. */
export async function keepOpenCapture(element: string, photos: readonly number[] = []): Promise<void> {
  const visitId = ActivityStore.getVisitId();
  if (!visitId || !Plat_isAndroid()) return;
  await Rpts_keepOpenForm();
  const { pathname } = Rout_readAddress(hashHistory.current());
  const address = Rout_withQuery(pathname, { elementToRecover: element });
  const values = Object.entries(shown).map(([name, value]) => [name, value.get()]);
  await DB_lookup("openCapture").set({
    visitId,
    address,
    photos: [...photos],
    shown: Object.fromEntries(values),
  });
  await Plat_saveRecoveryPath(address);
}

/** Before the address opens again, if a visit's page had opened the camera there. */
export async function reopenCapture(address: string): Promise<void> {
  const kept = await DB_lookup("openCapture").get();
  if (kept?.address !== address) return;
  await DB_lookup("openCapture").set(null); // only once: from now on people change what it shows
  await Acti_visitRestored;
  if (ActivityStore.getVisitId() !== kept.visitId) return;
  await Rpts_loadCaches();
  for (const [name, value] of Object.entries(shown)) value.set(kept.shown[name]);
  reopenedPhotos.set(kept.photos);
}

/** The photos that were on the page, for the first one that asks. */
export function takeReopenedPhotos(): number[] | undefined {
  const photos = reopenedPhotos.get();
  reopenedPhotos.reset();
  return photos;
}
