/*
 * Lets the user change their name, nickname and job title. The three texts are the component's
 * state under the names that `user.update` takes, so saving sends the state as it is. The device's
 * own copy changes only after the server call succeeds.
 */
import { sendWatched } from "../../api/server-methods.ts";
import { Base_Component } from "../../app-core/base-component.tsx";
import { TextField } from "../../app-core/controls/text-field.tsx";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import type { User } from "../../base/store/session-records.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { User_change } from "../../session/user.ts";
import { holdSession } from "../../sync/session.ts";
import { announceSaved } from "./parts/announce-saved.ts";
import { Sett_OnlineGate } from "./parts/online-gate.tsx";
import { PageForm, PageTitle, type SettingsPageProps } from "./parts/page.tsx";

type Details = { name: string; nickname: string; jobTitle: string };

export class Sett_AboutYou extends Base_Component<SettingsPageProps & { user: User }, Details> {
  /**
   * Copied once, so a later change of `user` does not overwrite what is being typed. Missing
   * values become empty text.
   */
  override state = {
    name: this.props.user.name ?? "",
    nickname: this.props.user.nickname ?? "",
    jobTitle: this.props.user.jobTitle ?? "",
  };

  tryRender() {
    return (
      <>
        <PageTitle onBack={this.props.onBack}>{I18N_pickCurrent({ enGB: "About you" })}</PageTitle>
        <Sett_OnlineGate>
          <PageForm onSave={this.save}>
            {this.field("name", I18N_pickCurrent({ enGB: "Name" }))}
            {this.field("nickname", I18N_pickCurrent({ enGB: "Nickname" }))}
            {this.field("jobTitle", I18N_pickCurrent({ enGB: "Job Title" }))}
          </PageForm>
        </Sett_OnlineGate>
      </>
    );
  }

  private field(name: keyof Details, label: string) {
    // TypeScript widens a computed key to any string, so the whole state is spread to give
    // `setState` a complete type.
    const change = (text: string) => this.setState({ ...this.state, [name]: text });
    return <TextField fullWidth name={name} label={label} value={this.state[name]} onChange={change} />;
  }

  private save = async () => {
    Logg_trackEvent("Start", { label: "Sett.updateUser" });
    // Taken before the request: if the session changes during the wait, the answer must not alter
    // another user's details.
    const session = holdSession();
    // Typing replaces the state object, so this one still holds exactly what was sent.
    const details = this.state;
    try {
      await sendWatched("user.update", details);
    } catch {
      return; // the fields keep what was typed
    }
    if (session.isCurrent() && User_change("SettingUserUpdate", details)) announceSaved();
  };
}
