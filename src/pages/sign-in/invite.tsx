/*
 * Runs the invitation of a colleague as a small state machine and draws it through Invi_Form.
 * Typing sets the status to ready, a click moves it to inviting, and the outcome of the server
 * call decides the last status. Rendering derives the field, the spinner, the error and the
 * response from status and email alone, so a new outcome needs a status and not another flag.
 * Failures arrive as thrown errors, which statusAfter turns into a status by comparing messages.
 */
import { ErrorMessages } from "../../api/error-messages.ts";
import { sendWatched } from "../../api/server-methods.ts";
import { Base_Component } from "../../app-core/base-component.tsx";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { err } from "../../base/log/crash-report.ts";
import { Util_errorMessage } from "../../base/util/errors.ts";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { Invi_Form } from "./invite-form.tsx";
import { inviteTexts } from "./invite-texts.ts";

/**
 * One value at a time, so that a spinner and an error, for example, cannot be shown together.
 */
type Status = "ready" | "inviting" | "invited" | "invalid-email" | "already-invited" | "invite-failed";
type State = { status: Status; email: string };

/**
 * Statuses that have a response text. The others are absent on purpose: tryRender tests with "in"
 * and shows no response for them.
 */
const responses = {
  invited: "Invi.inviteSuccess",
  "already-invited": "Invi.invitedAlready",
  "invite-failed": "Invi.inviteFailed",
} as const;

/** Recommends a colleague by e-mail address. The server checks the address. */
export class Invi_App extends Base_Component<object, State> {
  /**
   * The email stays in the state after sending, although the field is then shown empty, because
   * the response text names the address.
   */
  override state: State = { status: "ready", email: "" };

  tryRender() {
    const { status, email } = this.state;
    const { language } = Base_commonDeps();
    // An existing invitation counts as success too: the field is emptied and the response is
    // marked as a success, since the colleague has been reached either way.
    const isSent = status === "invited" || status === "already-invited";
    const response = status in responses ? responses[status as keyof typeof responses] : undefined;
    // The button works in the ready status with a non-empty address. That blocks a second click
    // while a request runs, and after a rejected address it stays blocked until the next edit sets
    // ready again.
    return (
      <Invi_Form
        email={isSent ? "" : email}
        emailDisabled={status === "inviting"}
        emailErrorText={status === "invalid-email" ? I18N_pick(language, inviteTexts).invalid : undefined}
        showSpinner={status === "inviting"}
        responseText={response && I18N_translate(response, [email])}
        responseSuccess={isSent}
        inviteButtonDisabled={status !== "ready" || email === ""}
        onEmailChange={(typed) => this.setState({ status: "ready", email: typed })}
        onInviteClick={this.invite}
      />
    );
  }

  /**
   * An arrow function held in a field, so it keeps its "this" when it is passed to the form as a
   * bare callback.
   */
  private invite = async () => {
    // The address is read before the state changes, so the request carries what was in the field
    // at the click.
    const { email } = this.state;
    this.setState({ status: "inviting" });
    try {
      await sendWatched("invites.recommendUser", { email });
      this.setState({ status: "invited" });
    } catch (error) {
      // Nothing is thrown on from here: whatever goes wrong ends in a status, so the form does not
      // stay stuck at inviting.
      this.setState({ status: statusAfter(error) });
    }
  };
}

/** The request itself reports no failure of an invitation, so what is unexpected is reported here. */
function statusAfter(error: unknown): Status {
  // The server's errors are told apart by their text, so the comparisons below hold as long as
  // both sides build it with the same ErrorMessages functions.
  const message = String(Util_errorMessage(error));
  if (message === ErrorMessages.invalid("email")) return "invalid-email";
  // Either an existing user or an existing invitation leads to the same answer for the person who
  // invites.
  if (["user", "invitation"].map(ErrorMessages.alreadyExists).includes(message)) return "already-invited";
  // Reached by messages that match none of the known cases. The server's text goes into a tag, so
  // the title of the report stays the same for different causes.
  err(new Error("Unexpected failure sending invitation to friend"), { tags: { serverError: message } });
  return "invite-failed";
}
