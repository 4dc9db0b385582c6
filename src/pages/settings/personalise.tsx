/*
 * Lets a person pick a sound theme and tactile feedback, and saves both. The component keeps no
 * copy of the choices: a change goes out as a dispatched action, and the new value is expected
 * back through the audio and tactile props. Saving sends whatever the props hold at that moment
 * and then empties the choices in SettingsStore.
 */
import { Base_Component } from "../../app-core/base-component.tsx";
import { SelectField } from "../../app-core/controls/select-field.tsx";
import { UI_showSnackbar } from "../../app-core/ui/snackbar.tsx";
import { Plat_playSound } from "../../base/device/sounds.ts";
import { AppDispatcher } from "../../base/dispatcher.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { User_savePersonalise } from "../../domain/account/preferences.ts";
import { SettingsStore } from "../../domain/account/settings-store.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_areaKey, I18N_translate } from "../../i18n/translate.ts";
import { PageForm, PageTitle, type SettingsPageProps } from "./parts/page.tsx";

type Props = SettingsPageProps & {
  audio: string;
  /** The name is the key of a message. */
  audioOptions: { name: string; value: string }[];
  /**
   * Expected to be "on" or "off", the values of the two options below; it is typed as a plain
   * string, so the compiler does not check this.
   */
  tactile: string;
};

export class Sett_Personalise extends Base_Component<Props> {
  tryRender() {
    const { audio, audioOptions, tactile, onBack } = this.props;
    return (
      <>
        <PageTitle onBack={onBack}>{I18N_pickCurrent({ enGB: "Personalise" })}</PageTitle>
        <PageForm onSave={this.save}>
          <SelectField
            fullWidth
            name="soundTheme"
            label={I18N_pickCurrent({ enGB: "Select sound theme" })}
            options={audioOptions.map(({ name, value }) => ({
              value,
              label: I18N_translate(I18N_areaKey(name)),
            }))}
            value={audio}
            onChange={chooseAudio}
          />
          <SelectField
            fullWidth
            name="tactileFeedback"
            label={I18N_pickCurrent({ enGB: "Tactile feedback" })}
            options={[
              { value: "on", label: I18N_pickCurrent({ enGB: "On" }) },
              { value: "off", label: I18N_pickCurrent({ enGB: "Off" }) },
            ]}
            value={tactile}
            onChange={chooseTactile}
          />
        </PageForm>
      </>
    );
  }

  /**
   * An arrow property keeps this bound when the method is handed to PageForm as onSave.
   */
  private save = () => {
    // Read once at the start, so that clearing the store further down cannot change what is saved.
    const { audio, tactile } = this.props;
    Logg_trackEvent("Start", { label: "Sett.savePersonalise" });
    void User_savePersonalise(audio, tactile);
    localStorage.setItem("audio_theme", audio);
    UI_showSnackbar(I18N_pickCurrent({ enGB: "Your preferences have been updated" }));
    // The choices are cleared: from here on the person's own record has them.
    SettingsStore.change({ audio: "", tactile: "" });
    AppDispatcher.dispatch({ actionType: "UPDATE_USER" });
  };
}

/**
 * The theme just chosen is passed to the sound directly, because the dispatch that records it
 * comes afterwards.
 */
function chooseAudio(theme: string): void {
  Logg_trackEvent("Start", { label: "Sett.setAudio" });
  Plat_playSound("splash", theme);
  AppDispatcher.dispatch({ actionType: "SET_AUDIO", data: theme });
}

function chooseTactile(value: string): void {
  Logg_trackEvent("Start", { label: "Sett.setTactile" });
  AppDispatcher.dispatch({ actionType: "SET_TACTILE", data: value });
}
