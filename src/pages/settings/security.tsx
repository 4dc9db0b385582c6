/*
 * Offers the password change and, on a second page, its confirmation. The first page has one
 * button that hands over to the single sign-on module; no password is typed or held here. The
 * second page shows a fixed message with a tick.
 */
import { RaisedButton } from "../../app-core/controls/button.tsx";
import { Auth_openPasswordChange } from "../../domain/account/single-sign-on.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Sett_OnlineGate } from "./parts/online-gate.tsx";
import { PageContent, PageTitle, type SettingsPageProps } from "./parts/page.tsx";

/**
 * A function rather than a constant, so the text is picked at each render and not once when the
 * module loads.
 */
const title = () => I18N_pickCurrent({ enGB: "Security" });

/** Leads to the sign-on server: passwords are its business alone. */
export function Sett_Security(props: SettingsPageProps) {
  // The title stands outside the gate, so the way back does not depend on what the gate shows.
  return (
    <>
      <PageTitle onBack={props.onBack}>{title()}</PageTitle>
      <Sett_OnlineGate>
        <PageContent className="security-content">
          <p>{I18N_pickCurrent({ enGB: "Change Quelby password?" })}</p>
          <RaisedButton
            primary
            label={I18N_pickCurrent({ enGB: "Change" })}
            onClick={() => void Auth_openPasswordChange()}
          />
        </PageContent>
      </Sett_OnlineGate>
    </>
  );
}

/** Where the sign-on server sends the person back to. */
export function Sett_SecuritySuccess(props: SettingsPageProps) {
  return (
    <>
      <PageTitle onBack={props.onBack}>{title()}</PageTitle>
      <PageContent className="security-content">
        <p className="security-success-message">
          {I18N_pickCurrent({ enGB: "Your password has been updated" })}
        </p>
        <span className="icon icon-tick security-tick" />
      </PageContent>
    </>
  );
}
