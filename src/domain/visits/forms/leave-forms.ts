import { err } from "../../../base/log/crash-report.ts";
import { inTurn } from "../unit-report/turns.ts";
import { Form_picturesSaved } from "./photo-questions.ts";

/**
 * For a page that closes: keeps its forms at once, and again with the pictures that are still being stored. Whatever is
 * opened next waits for its turn until then.
 */
export function Form_leave(keepChanged: () => Promise<unknown>): Promise<void> {
  return inTurn(async () => {
    await keepChanged().catch(err); // the next one tries again
    await Form_picturesSaved();
    await keepChanged();
  });
}
