/*
 * Shows the short screens around signing in: one that asks to continue, one after a failure and
 * one after a forced logout. The last two differ in their text alone and share LoginMessage. All
 * three end in SignInButton, which starts the single sign-on and marks itself busy while that
 * runs.
 */
import { appVersion } from "../../base/settings.ts";
import { Auth_startLogin } from "../../domain/account/single-sign-on.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Auth_Logo } from "./logo.tsx";
import { useBusy } from "./use-busy.ts";

/**
 * This screen has its own layout instead of LoginMessage, as it is no alert and also shows the
 * version of the app.
 */
export function Auth_ContinueMessage() {
  return (
    <div className="Auth_continue">
      <Auth_Logo />
      <p className="Auth_continue-message">
        {I18N_pickCurrent({ enGB: "Please continue to the sign in page to log in to Quelby." })}
      </p>
      <SignInButton text={I18N_pickCurrent({ enGB: "Continue" })} />
      <p className="Auth_version">{appVersion}</p>
    </div>
  );
}

export function Auth_Failure() {
  return <LoginMessage text={I18N_pickCurrent({ enGB: "Oops that didn't work. try it again?" })} />;
}

export function Auth_LoggedOut() {
  return (
    <LoginMessage
      text={I18N_pickCurrent({
        enGB: "Hey there! We had to log you out for security reasons. Please login again",
      })}
    />
  );
}

/**
 * The alert role makes screen readers speak the text at once, which suits a screen that appears
 * without the person having asked for it.
 */
function LoginMessage({ text }: { text: string }) {
  return (
    <>
      <Auth_Logo />
      <p className="Auth_failure-message" role="alert">
        {text}
      </p>
      <SignInButton text={I18N_pickCurrent({ enGB: "Login" })} />
    </>
  );
}

/**
 * The spread supplies both the click handler and aria-busy. The button is not disabled while busy,
 * so it keeps the keyboard focus.
 */
function SignInButton({ text }: { text: string }) {
  return (
    <button type="button" className="Auth_button" {...useBusy(Auth_startLogin)}>
      {text}
    </button>
  );
}
