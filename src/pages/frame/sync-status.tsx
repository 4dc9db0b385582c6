/*
 * Shows one status line built from two sources: the common slice of the store, read afresh at each
 * render, and the component's own state, which holds the offline notice and the relative time. A
 * timer and a store subscription, both alive from mount to unmount, trigger the renders. Once the
 * last sync is a minute old and nothing else is to be told, the line is a button that starts a
 * sync.
 */
import type { ReactNode } from "react";
import { Base_Component, type RootContext } from "../../app-core/base-component.tsx";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Util_minute, Util_second } from "../../base/util/time.ts";
import { I18N_timeAgo } from "../../i18n/dates.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { store } from "../../storage/legacy-state/state-store.ts";
import { Sync_sync } from "../../sync/ask.ts";
import "../../css/icons.css";
import "./nav.css";

type Collaborators = {
  isOnline?: () => Promise<boolean>;
  sync?: typeof Sync_sync;
  sleep?: typeof Util_sleep;
};

type State = { noConnection: boolean; relativeTime: string };

/** Tells when the data was last exchanged with the server, and lets the person do it now. */
export class Navi_SyncInfo extends Base_Component<Collaborators, State> {
  private timer?: ReturnType<typeof setInterval>;
  private unsubscribe?: () => void;
  /**
   * The common slice as the subscription last saw it. It is compared by identity, so a change
   * elsewhere in the store causes no render here.
   */
  private shown = store.getState().common;

  constructor(props: Collaborators, context: RootContext) {
    super(props, context);
    this.state = { noConnection: false, relativeTime: relativeTime() };
  }

  override componentDidMount() {
    // Time passes without a change in the store, so the text is checked every ten seconds, and the
    // state is set only when the wording differs.
    this.timer = setInterval(() => {
      if (relativeTime() !== this.state.relativeTime) this.setState({ relativeTime: relativeTime() });
    }, 10 * Util_second);
    this.unsubscribe = store.subscribe(() => {
      const { common } = store.getState();
      if (common === this.shown) return;
      this.shown = common;
      // Set even when the text is the same: currentlySyncing is read from the store during render,
      // and this call brings its change to the screen.
      this.setState({ relativeTime: relativeTime() });
    });
  }

  override componentWillUnmount() {
    clearInterval(this.timer);
    this.unsubscribe?.();
  }

  tryRender() {
    const { currentlySyncing, lastSyncTime } = store.getState().common;
    const updated = I18N_translate("menu.updatedAgo", [relativeTime()], this.data);
    // The offline notice comes first, then a running sync, then the age of the data. While one of
    // these lines stands in for the button, no further sync can be started here.
    if (this.state.noConnection) {
      return line("noConnection", "wireless-signal", I18N_translate("menu.noConnection", [], this.data));
    }
    if (currentlySyncing) return line("syncing", "sync-2", I18N_translate("menu.syncing", [], this.data));
    if (Date.now() - lastSyncTime < Util_minute) return line("recent", "tick", updated);
    return (
      <button type="button" className="Navi_SyncInfo" onClick={this.sync}>
        {content("sync-2", updated)}
      </button>
    );
  }

  private sync = async () => {
    const { isOnline = Base_commonDeps().isOnline, sync = Sync_sync, sleep = Util_sleep } = this.props;
    if (await isOnline()) {
      await sync("User requested sync", this.operations.getBus()).catch(() => {}); // the bus reports it
    } else {
      this.setState({ noConnection: true });
      await sleep(1500);
      this.setState({ noConnection: false });
    }
  };
}

function relativeTime(): string {
  return I18N_timeAgo(store.getState().common.lastSyncTime);
}

function line(state: string, icon: string, text: string): ReactNode {
  return (
    <div className={`Navi_SyncInfo ${state}`} role="status">
      {content(icon, text)}
    </div>
  );
}

function content(icon: string, text: string): ReactNode {
  return (
    <>
      <span className="Navi_SyncInfo_circle">
        <span className={`icon icon-${icon}`} />
      </span>
      <span>{text}</span>
    </>
  );
}
