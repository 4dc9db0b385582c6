import { UI_showSnackbar } from "../../app-core/ui/snackbar.tsx";
import { simpleError } from "../../base/log/crash-report.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { SessionOver } from "../../sync/session.ts";

/** Does what a tap asks for. Whoever tapped must hear that it was in vain. */
export async function tellFailure(action: () => Promise<unknown>): Promise<void> {
  try {
    await action();
  } catch (error) {
    if (error instanceof SessionOver) return;
    simpleError(error);
    UI_showSnackbar(I18N_pickCurrent({ enGB: "Something went wrong" }));
  }
}
