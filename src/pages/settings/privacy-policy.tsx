/*
 * Puts the privacy policy from the sign-in pages into the frame of a settings page, with a title
 * in English or German and the common dependencies obtained at each render.
 */
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Plat_PrivacyPolicy } from "../sign-in/privacy-policy.tsx";
import { PageContent, PageTitle, type SettingsPageProps } from "./parts/page.tsx";

export function Sett_PrivacyPolicyPage(props: SettingsPageProps) {
  return (
    <>
      <PageTitle onBack={props.onBack}>
        {I18N_pickCurrent({ enGB: "Privacy Policy", deDE: "Datenschutz" })}
      </PageTitle>
      <PageContent>
        <Plat_PrivacyPolicy deps={Base_commonDeps()} />
      </PageContent>
    </>
  );
}
