/*
 * Lets a person choose the app's language and puts the choice into effect. The choice is held in
 * this component's state, outside the online gate, so it survives when the gate takes its content
 * away. Saving goes to the account first; the date locale, the sync stamps and the catalogue
 * follow only once that has succeeded and the session is still the same.
 */
import { Base_Component } from "../../app-core/base-component.tsx";
import { SelectField } from "../../app-core/controls/select-field.tsx";
import { Cust_hasFeature } from "../../base/config/feature-flags.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { Util_unixTime } from "../../base/util/date-value.ts";
import { User_saveLanguage } from "../../domain/account/preferences.ts";
import { I18N_loadLanguage } from "../../i18n/catalogue.ts";
import { I18N_setDateLocale } from "../../i18n/dates.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_languageName, I18N_languages } from "../../i18n/languages.ts";
import { User_language } from "../../session/user.ts";
import { IDB_currentLegacyStore } from "../../storage/legacy-db/legacy-store.ts";
import { Sync_sync } from "../../sync/ask.ts";
import { holdSession } from "../../sync/session.ts";
import { announceSaved } from "./parts/announce-saved.ts";
import { Sett_OnlineGate } from "./parts/online-gate.tsx";
import { PageForm, PageTitle, type SettingsPageProps } from "./parts/page.tsx";

/** Offered only to customers who have asked for them. */
const onRequest: readonly string[] = ["zh-CN", "ru-RU", "el-GR", "sr-SP"];

export class Sett_ChangeLanguage extends Base_Component<SettingsPageProps, { language: string }> {
  override state = { language: User_language() };

  tryRender() {
    const offersAll = Cust_hasFeature("i18n.zh.ru.el.sr");
    // Without the feature, "ru-RU" drops out of the list, while a language that is not in
    // `onRequest` stays for everybody.
    const offered = I18N_languages.filter((language) => offersAll || !onRequest.includes(language));
    return (
      <>
        <PageTitle onBack={this.props.onBack}>{I18N_pickCurrent({ enGB: "Change Language" })}</PageTitle>
        <Sett_OnlineGate>
          <PageForm onSave={this.save}>
            <SelectField
              fullWidth
              name="language"
              label={I18N_pickCurrent({ enGB: "Select Language" })}
              options={offered.map((value) => ({ value, label: I18N_languageName(value) }))}
              value={this.state.language}
              onChange={(language) => this.setState({ language })}
            />
          </PageForm>
        </Sett_OnlineGate>
      </>
    );
  }

  /**
   * An arrow function, so that `this` still holds when PageForm calls it.
   */
  private save = async () => {
    Logg_trackEvent("Start", { label: "Sett.saveLanguage" });
    // Taken before the first await, so that the later checks compare with the session in which
    // Save was pressed. If that has ended meanwhile, the stamps of another session's store must
    // not be reset.
    const session = holdSession();
    const { language } = this.state;
    await User_saveLanguage(language);
    if (!session.isCurrent()) return;
    I18N_setDateLocale(language);
    // The next sync brings everything that the server sends again, in the new language.
    for (const stamp of ["sync", "timeline"])
      IDB_currentLegacyStore!.setlastDBupdate(stamp, Util_unixTime(0));
    // Must come after the stamps are reset, or the sync would start from the old ones. It is not
    // awaited, so the catalogue loads meanwhile.
    Sync_sync("Language changed", this.operations.getBus()).catch(() => {}); // the bus reports it
    await I18N_loadLanguage(language).catch(() => {}); // without them the app is in English
    if (session.isCurrent()) announceSaved();
  };
}
