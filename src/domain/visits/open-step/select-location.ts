import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import { IDB_locationRead } from "../../../storage/legacy-db/repositories.ts";
import { selectCoordinates, store } from "../../../storage/legacy-state/state-store.ts";
import type { LocationIssueReport } from "../../../storage/rows/visit-results.ts";
import { Loca_withDistance } from "../../locations/with-distance.ts";
import { ReportState, Rpts_emitChange } from "../report-state.ts";
import type { ReportLocation } from "../unit-report/report-location.ts";
import { ActivityStore } from "../visit-store.ts";

/**
 * Hands the visited location to the report pages, with what a step has saved about it. Without that, the process
 * flow of the step begins with its first question, and nothing is known from other steps.
 */
export async function Rpts_selectStore(locationId: number, saved?: LocationIssueReport): Promise<void> {
  Logg_trackEvent("Start", { label: "report.selectStore" });
  const held = ReportState.location.get();
  const location = held?.id === locationId ? held : await readLocation(locationId);
  const [firstQuestion] = ReportState.processFlow.get()?.questions ?? [];
  const { processFlow, reportedIssues, forms } = saved ?? {
    processFlow: firstQuestion ? [{ question: firstQuestion.id, answer: null }] : [],
    reportedIssues: [],
    forms: [],
  };
  ReportState.position.clear();
  ReportState.location.set({ ...location, processFlow, reportedIssues, forms });
  Rpts_emitChange();
}

type Place = Omit<ReportLocation, "processFlow" | "reportedIssues" | "forms">;

async function readLocation(locationId: number): Promise<Place> {
  // It may have left the person's list since the visit began.
  const visited = ActivityStore.get().selectedStore;
  const location = (await IDB_locationRead(locationId)) ?? (visited?.id === locationId ? visited : undefined);
  if (!location) throw new Error(`Location ${locationId} is not on the device`);
  const { lat, lon } = selectCoordinates(store.getState());
  const { id, name, country, barcodeFormat, address, mapAddress, distance } = Loca_withDistance(
    lat,
    lon,
  )(location);
  return { id, name, country, barcodeFormat, address, mapAddress, distance };
}
