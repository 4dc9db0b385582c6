import { UI_Markdown } from "../../app-core/ui/markdown.tsx";
import type { Theme } from "../../base/config/server-prefs.ts";
import { I18N_slug } from "../../i18n/translate.ts";
import { PageContent, PageTitle, type SettingsPageProps } from "./parts/page.tsx";

type Props = SettingsPageProps & { about: NonNullable<Theme["about"]> };

/** The customer's own words on what the app is for and who helps. */
export function Sett_AboutProvider({ about, onBack }: Props) {
  return (
    <>
      <PageTitle onBack={onBack}>{I18N_slug(about.shortName)}</PageTitle>
      <PageContent className="about-provider">
        <UI_Markdown markdown={I18N_slug(about.markdown)} />
      </PageContent>
    </>
  );
}
