/*
 * Awaits an action and turns its failure into a report and a message, so the caller does not learn
 * from the promise that it failed.
 */
import { Serv_isHttpError } from "../../api/http-error.ts";
import { err } from "../../base/log/crash-report.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { SessionOver } from "../../sync/session.ts";
import { UI_showSnackbar } from "./snackbar.tsx";

/** Runs what a tap asks for. When it fails, a message says so. */
export async function tellFailure(
  action: () => Promise<unknown>,
  text = I18N_pickCurrent({ enGB: "This could not be saved. Please try again." }),
): Promise<void> {
  try {
    await action();
  } catch (error) {
    // The end of a session is neither reported nor shown here.
    if (error instanceof SessionOver) return;
    err(error);
    // An HTTP error without a status gets the text about the connection instead of `text`.
    const isUnanswered = Serv_isHttpError(error) && error.status === undefined;
    UI_showSnackbar(
      isUnanswered ? I18N_pickCurrent({ enGB: "Please check your connection and try again." }) : text,
    );
  }
}
