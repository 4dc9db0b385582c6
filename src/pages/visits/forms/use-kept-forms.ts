import { useEffect } from "react";
import { err } from "../../../base/log/crash-report.ts";
import { Util_debounce } from "../../../base/util/async.ts";
import { Form_send } from "../../../domain/visits/forms/form-state.ts";
import { Form_keep, Form_leave } from "../../../domain/visits/forms/leave-forms.ts";
import { ActivityStore } from "../../../domain/visits/visit-store.ts";
import { tellVisitFailure } from "../tell-visit-failure.ts";

/** Keeps the open forms while somebody fills them in, and however the page is left. */
export function useKeptForms(keep: () => Promise<void>): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: a page shows the forms of one step or unit
  useEffect(() => {
    const visitId = ActivityStore.get().visitId;
    const keepChanged = async () => {
      if (ActivityStore.get().visitId === visitId) await Form_send(keep);
    };
    return followChanges(
      () => Form_keep(keepChanged),
      () => void tellVisitFailure(() => Form_leave(keepChanged), visitId),
    );
  }, []);
}

/** For an effect of a page with forms: calls `keep` whenever people pause, and `leave` when the page goes. */
export function followChanges(keep: () => Promise<void>, leave: () => void): () => void {
  const keepSoon = Util_debounce(500, () => keep().catch(err));
  ActivityStore.addChangeListener(keepSoon);
  return () => {
    ActivityStore.removeChangeListener(keepSoon);
    keepSoon.cancel();
    leave();
  };
}
