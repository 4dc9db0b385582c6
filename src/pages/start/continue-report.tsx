/*
 * Draws a button that names the location of the open visit and calls Acti_returnToActivity on a
 * tap.
 */
import { usePageStore } from "../../app-core/use-page-store.ts";
import { Acti_returnToActivity } from "../../domain/visits/return-to-visit.ts";
import { ActivityStore, hasOpenVisit } from "../../domain/visits/visit-store.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import "./continue-report.css";

/** Leads back to the open visit, if there is one. */
export function Acti_ContinueReport() {
  // This must stand before the early return: hooks may not be skipped between renders, and while
  // nothing is shown the component still has to notice that a visit has opened.
  usePageStore(ActivityStore);
  if (!hasOpenVisit()) return null;
  return (
    <button type="button" className="Acti_ContinueReport clickable" onClick={Acti_returnToActivity}>
      <span className="Acti_ContinueReport_tick">
        <span className="Acti_ContinueReport_arc" />
        <span className="icon icon-tick" />
      </span>
      <span className="Acti_ContinueReport_text">
        <span className="Acti_ContinueReport_location-name">{ActivityStore.get().selectedStore?.name}</span>
        <span>{I18N_pickCurrent({ enGB: "Continue your report" })}</span>
      </span>
    </button>
  );
}
