import { Rout_toSelectAction } from "../../router/routes/activity.ts";
import { store } from "../../storage/legacy-state/state-store.ts";

/** Opens the steps of the open visit. The pages of its location show their timeline the next time. */
export function Acti_returnToActivity(): void {
  Rout_toSelectAction();
  store.dispatch({ type: "location_SELECT_TAB", tab: "timeline" });
}
