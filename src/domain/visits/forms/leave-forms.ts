import { err } from "../../../base/log/crash-report.ts";
import { inTurn } from "../unit-report/turns.ts";
import { ActivityStore } from "../visit-store.ts";
import { Form_isChanged } from "./form-state.ts";
import { Form_picturesSaved } from "./photo-questions.ts";

/** For a page that stays: keeps its forms in their turn, if they are still open and changed by then. */
export function Form_keep(keepChanged: () => Promise<unknown>): Promise<void> {
  return inTurn(whileOpen(keepChanged));
}

/**
 * For a page that closes: keeps its forms at once, and again with the pictures that are still being stored. Whatever is
 * opened next waits for its turn until then.
 */
export function Form_leave(keepChanged: () => Promise<unknown>): Promise<void> {
  const keep = whileOpen(keepChanged);
  return inTurn(async () => {
    await keep().catch(err); // the next one tries again
    await Form_picturesSaved();
    await keep();
  });
}

function whileOpen(keepChanged: () => Promise<unknown>): () => Promise<void> {
  const opening = ActivityStore.get().form?.opening;
  return async () => {
    if (Form_isChanged() && ActivityStore.get().form?.opening === opening) await keepChanged();
  };
}
