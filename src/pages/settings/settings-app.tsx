/*
 * Connects the address, SettingsStore and the data store to the settings pages. A new address is
 * turned into a SET_FOCUS action; the store's change then comes back through onChange into the
 * state, and rendering combines that state with the user's saved preferences. The page to show
 * comes from the address, while focus is passed on beside it.
 */
import { Base_Component } from "../../app-core/base-component.tsx";
import { Base_select } from "../../app-core/select.tsx";
import { AppDispatcher } from "../../base/dispatcher.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { Util_shallowEqual } from "../../base/util/equality.ts";
import { SettingsStore } from "../../domain/account/settings-store.ts";
import type { RoutedPage } from "../../router/route.ts";
import { settingsPageFromRoute } from "../../router/routes/settings.ts";
import { fetchQuota } from "./parts/fetch-quota.ts";
import { Sett_Settings } from "./parts/settings.tsx";

type Props = Pick<RoutedPage, "params" | "route">;

const readView = () => ({
  focus: SettingsStore.get().focus,
  audio: SettingsStore.get().audio,
  tactile: SettingsStore.get().tactile,
  quota: SettingsStore.get().quota,
});

/** Shows the settings page that the address names. */
export class Sett_App extends Base_Component<Props, ReturnType<typeof readView>> {
  override state = readView();

  /**
   * Subscribes before following the route, so the change caused by the first focus action already
   * reaches the state.
   */
  override componentDidMount() {
    SettingsStore.addChangeListener(this.onChange);
    this.followRoute();
  }

  override componentDidUpdate(previous: Props) {
    // Only for a new address: a change of the store may come from within a dispatch, which allows no second one.
    if (!Util_shallowEqual(previous, this.props)) this.followRoute();
  }

  override componentWillUnmount() {
    SettingsStore.removeChangeListener(this.onChange);
  }

  /**
   * An unsaved choice wins over the saved preference, and that over the default. An empty string
   * counts as no choice: audio "" with a saved "bright" gives "bright".
   */
  tryRender() {
    const { focus, audio, tactile, quota } = this.state;
    return Base_select(
      ({ user, serverPrefs, slugs, featureFlags }) => ({ user, serverPrefs, slugs, featureFlags }),
      ({ user, serverPrefs: { theme } }) =>
        user && (
          <Sett_Settings
            page={this.props.params.page ?? (user.isThirdPartyAccount ? "personalise" : "info")}
            focus={focus}
            audio={audio || user.prefs?.audio_theme || "default"}
            tactile={tactile || (user.prefs?.vibrate === "on" ? "on" : "off")}
            quota={quota}
            user={user}
            theme={theme}
          />
        ),
    );
  }

  /**
   * The same function object must go to addChangeListener and removeChangeListener, or the
   * listener would outlive the component.
   */
  private onChange = () => this.setState(readView());

  private followRoute() {
    const { route, params } = this.props;
    if (settingsPageFromRoute(route) === "settings") return setFocus("menu");
    if (params.page === "troubleshooting") void fetchQuota();
    // The bare settings address names no page and has returned above, so page is taken as present
    // here.
    setFocus(params.page!);
  }
}

function setFocus(focus: string): void {
  Logg_trackEvent("Start", { label: "Sett.setFocus" });
  AppDispatcher.dispatch({ actionType: "SET_FOCUS", data: focus });
}
