import { useEffect } from "react";
import { err } from "../../../base/log/crash-report.ts";
import { Util_debounce } from "../../../base/util/async.ts";
import { Form_isChanged, Form_send } from "../../../domain/visits/forms/form-state.ts";
import { ActivityStore } from "../../../domain/visits/visit-store.ts";

/** Keeps the open forms while somebody fills them in, and however the page is left. */
export function useKeptForms(keep: () => Promise<void>): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: a page shows the forms of one step or unit
  useEffect(() => {
    const visitId = ActivityStore.getVisitId();
    const keepChanged = () => {
      if (Form_isChanged() && ActivityStore.getVisitId() === visitId) Form_send(keep).catch(err);
    };
    const keepSoon = Util_debounce(500, keepChanged);
    ActivityStore.addChangeListener(keepSoon);
    return () => {
      ActivityStore.removeChangeListener(keepSoon);
      keepSoon.cancel();
      keepChanged();
    };
  }, []);
}
