/*
 * Draws a notice over the page for a refused status change. The kind of error picks the texts, and
 * whether the error carries a requestedStatusId decides the buttons. With one, people can try
 * again or go back; without one, going back is all that is left. While a try is running, a
 * progress button stands in for the one that starts it.
 */
import { I18N_pick, type LanguageTexts } from "../../../i18n/inline-texts.ts";
import type { StatusChangeError } from "./change-status.ts";

type Texts = { heading: LanguageTexts; message: LanguageTexts };

/**
 * The Record type asks for texts for each kind of error, so a kind added to StatusChangeError does
 * not compile until it has a heading and a message here.
 */
const texts: Record<StatusChangeError["type"], Texts> = {
  offline: {
    heading: { enGB: "No Internet" },
    message: { enGB: "The report status cannot be changed because you seem to be offline." },
  },
  "report-not-uploaded": {
    heading: { enGB: "Report Not Uploaded" },
    message: { enGB: "The report status cannot be changed because the report has not yet been uploaded." },
  },
  "status-deleted": {
    heading: { enGB: "Report Status Deleted" },
    message: { enGB: "The report status cannot be changed because the report status has been deleted." },
  },
  "report-deleted": {
    heading: { enGB: "Report Deleted" },
    message: { enGB: "The report status cannot be changed because the report has been deleted." },
  },
  unknown: {
    heading: { enGB: "An Error Occured" },
    message: { enGB: "The report status cannot be changed because there was unexpected error" },
  },
};

type Props = {
  language: string;
  error: StatusChangeError;
  isTrying: boolean;
  onTryAgain: (requestedStatusId: number) => void;
  /**
   * Serves both the button and the closing of the modal, so either way out has the same effect.
   */
  onGoBack: () => void;
};

/** Covers the page and tells why the status stays as it is. */
export function StatusChangeNotice({ language, error, isTrying, onTryAgain, onGoBack }: Props) {
  const { heading, message } = texts[error.type];
  // Null means that another try cannot help. For an offline error with status 3 the button calls
  // onTryAgain(3); for a deleted report there is no such button, and "Go back" turns from white to
  // purple as the main choice.
  const requested = "requestedStatusId" in error ? error.requestedStatusId : null;
  return (
    <quelby-modal z-index={4} close={onGoBack}>
      <quelby-full-page-message
        image={error.type === "offline" ? "no-connection.svg" : "unhappy-clipboard.svg"}
        heading={I18N_pick(language, heading)}
      >
        <div>{I18N_pick(language, message)}</div>
        <quelby-spacer vertical-spacing={30} />
        {isTrying && <quelby-in-progress-popup-button lang={language} />}
        {!isTrying && requested !== null && (
          <quelby-popup-button color="purple" onClick={() => onTryAgain(requested)}>
            {I18N_pick(language, { enGB: "Try again" })}
          </quelby-popup-button>
        )}
        <quelby-popup-button
          id="Rpts_StatusSelect_goBack"
          color={requested === null ? "purple" : "white"}
          onClick={onGoBack}
        >
          {I18N_pick(language, { enGB: "Go back" })}
        </quelby-popup-button>
      </quelby-full-page-message>
    </quelby-modal>
  );
}
