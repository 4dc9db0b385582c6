/*
 * Draws the page for inviting someone by email: an address field, a place for the answer and a
 * button in the footer. It holds no state; the parent owns the address, the flags and the
 * response, and hears of typing and sending through two callbacks. The texts are picked for the
 * current language at each render.
 */
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { TextField } from "../../app-core/controls/text-field.tsx";
import { AppCore_tryRender } from "../../app-core/error/try-render.tsx";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { UI_BannerButton } from "../../app-core/ui/banner-button.tsx";
import { AppCore__ui__Spinner } from "../../app-core/ui/spinner.tsx";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import { Navi_DefaultTopBar, Navi_LeftMenuButton } from "../frame/app-bar.tsx";
import { inviteTexts } from "./invite-texts.ts";
import "./invite.css";

/**
 * The flags are independent of each other: a spinner and a response show at the same time if the
 * parent asks for both.
 */
type Props = {
  email: string;
  emailDisabled: boolean;
  emailErrorText?: string;
  showSpinner: boolean;
  responseText?: string;
  /** Shows a tick beside the response, else a cross. */
  responseSuccess: boolean;
  /**
   * Applies to the Enter key as well as to the button.
   */
  inviteButtonDisabled: boolean;
  onEmailChange: (email: string) => void;
  onInviteClick: () => void;
};

export function Invi_Form(props: Props) {
  const deps = Base_commonDeps();
  const texts = I18N_pick(deps.language, inviteTexts);
  return (
    <AppCore__page__Page
      deps={deps}
      header={<Navi_DefaultTopBar title={texts.title} leftButton={<Navi_LeftMenuButton />} />}
      footer={
        <UI_BannerButton
          label={texts.button}
          disabled={props.inviteButtonDisabled}
          onClick={props.onInviteClick}
        />
      }
    >
      {AppCore_tryRender(deps, () => (
        <div className="Invi_Form">
          <p>{texts.description}</p>
          <TextField
            type="email"
            fullWidth
            hint={texts.hint}
            value={props.email}
            disabled={props.emailDisabled}
            error={props.emailErrorText}
            onChange={props.onEmailChange}
            onKeyDown={({ key }) => {
              // Enter does the same as the footer button. The button's disabled state does not
              // stop this handler, so it has to check the flag itself.
              if (key === "Enter" && !props.inviteButtonDisabled) props.onInviteClick();
            }}
          />
          <div className="Invi_Form_response" role="status">
            {props.showSpinner && <AppCore__ui__Spinner size={32} />}
            {props.responseText && <Response text={props.responseText} success={props.responseSuccess} />}
          </div>
        </div>
      ))}
    </AppCore__page__Page>
  );
}

/**
 * The icon is hidden from screen readers, so the text has to say by itself whether the invitation
 * worked.
 */
function Response({ text, success }: { text: string; success: boolean }) {
  return (
    <>
      <svg className={success ? "success" : "failure"} viewBox="0 0 24 24" aria-hidden="true">
        <circle cx="12" cy="12" r="12" />
        <path d={success ? "M7 12.5l3.5 3.5L17 9" : "M8 8l8 8M16 8l-8 8"} />
      </svg>
      <span>{text}</span>
    </>
  );
}
