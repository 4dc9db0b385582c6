/*
 * Logs the person out after checking what the device holds that the server does not. The checks
 * run in a fixed order: an open visit, then unfinished uploads, then other unsynced data. In a
 * browser each finding opens a warning, and agreeing leads on to the next check or to the logout.
 * On a phone the first finding opens one notice, whose button logs out safely at once.
 */
import { Base_Component } from "../../../app-core/base-component.tsx";
import { FlatButton } from "../../../app-core/controls/button.tsx";
import { UI_closeDialog, UI_openDialog } from "../../../app-core/ui/dialog.tsx";
import { Plat_isAndroid, Plat_isIOS } from "../../../base/device/host.ts";
import { Auth_logout, Auth_safeLogout } from "../../../domain/account/logout.ts";
import { Sync_hasUnsyncedData } from "../../../domain/account/unsynced.ts";
import { hasOpenVisit } from "../../../domain/visits/visit-store.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { uploadQueue } from "../../../sync/uploads/queue.ts";
import { Uplo_isFinished } from "../../../sync/uploads/states.ts";

/**
 * What the button needs from the rest of the app, gathered here so that a test can replace any
 * part of it through `deps`.
 */
const collaborators = {
  isMobile: () => Plat_isIOS() || Plat_isAndroid(),
  getUploads: () => uploadQueue.getUploads(),
  hasCurrentActivity: () => hasOpenVisit(),
  hasUnsyncedData: Sync_hasUnsyncedData,
  logout: Auth_logout,
  safeLogout: Auth_safeLogout,
};

type Props = { deps?: Partial<typeof collaborators> };

/**
 * The button to log out. A phone keeps what the server does not have yet; elsewhere it would be deleted, so the
 * person is asked about each kind of it.
 */
export class Sett_Logout extends Base_Component<Props> {
  /**
   * Merged once, when the component is created: a `deps` prop that changes later has no effect.
   */
  private readonly use = { ...collaborators, ...this.props.deps };

  tryRender() {
    return (
      <button type="button" className="Sett_Settings_entry" onClick={() => void this.confirmLogOut()}>
        {I18N_pickCurrent({ enGB: "Log Out" })}
      </button>
    );
  }

  /**
   * A visit goes before uploads, so somebody with both is asked about the visit only, and then
   * about unsynced data. In a browser with a visit and unsynced data the path is: visit warning,
   * `confirmSyncLogout`, unsynced warning, `logout`.
   */
  private async confirmLogOut(): Promise<void> {
    // One unfinished upload is enough; an empty queue gives false.
    const isUploading = (await this.use.getUploads()).some((upload) => !Uplo_isFinished(upload));
    if (this.use.hasCurrentActivity()) {
      this.protect(
        I18N_pickCurrent({
          enGB: "You are currently doing a report, exiting Quelby will lose this data, do you still want to logout?",
        }),
        I18N_pickCurrent({ enGB: "Lose current report" }),
        () => this.confirmSyncLogout(),
      );
    } else if (isUploading) {
      this.protect(
        I18N_pickCurrent({
          enGB: "You are currently uploading files, exiting Quelby will lose this data, do you still want to logout?",
        }),
        I18N_pickCurrent({ enGB: "Lose current uploads" }),
        () => this.confirmSyncLogout(),
      );
    } else {
      await this.confirmSyncLogout();
    }
  }

  /**
   * The last check, reached directly or from an earlier warning. It asks for unsynced data only
   * now, so the answer is fresh even if a warning stood open for a while.
   */
  private async confirmSyncLogout(): Promise<void> {
    const { hasUnsyncedData, isMobile, logout, safeLogout } = this.use;
    if (await hasUnsyncedData()) {
      this.protect(
        I18N_pickCurrent({
          enGB: "You have unsynced data on your device that have not been sent to the cloud yet,\nif you logout now you will lose this data, do you still want to logout?",
        }),
        I18N_pickCurrent({ enGB: "Lose unsynced data" }),
        () => logout(),
      );
    } else {
      // With nothing unsynced a phone still logs out safely, and a browser plainly.
      await (isMobile() ? safeLogout() : logout());
    }
  }

  /**
   * On a phone the warning, its label and `goOn` are ignored, because nothing is about to be lost.
   * The notice leads straight to `safeLogout`, without the checks that would have followed.
   */
  private protect(warning: string, confirm: string, goOn: () => Promise<void>): void {
    if (this.use.isMobile()) safeLogoutDialogue(this.use.safeLogout);
    else makeLogoutDialogue(warning, confirm, goOn);
  }
}

/**
 * Marks both the title and the button that gives up the data.
 */
const labelStyle = { color: "var(--red)" };

/** Warns of what would be lost. `goOn` opens the next dialog in its place, or signs out, which closes it. */
function makeLogoutDialogue(warning: string, confirm: string, goOn: () => Promise<void>): void {
  const title = <span style={labelStyle}>{I18N_pickCurrent({ enGB: "Warning" })}</span>;
  const actions = (
    <>
      <FlatButton primary keyboardFocused label={I18N_pickCurrent({ enGB: "No" })} onClick={UI_closeDialog} />
      <FlatButton primary labelStyle={labelStyle} label={confirm} onClick={() => void goOn()} />
    </>
  );
  UI_openDialog({ title, actions }, <p>{warning}</p>);
}

/**
 * The notice for phones. It passes no title or actions, as the heading and both buttons are part
 * of its content.
 */
function safeLogoutDialogue(safeLogout: () => Promise<void>): void {
  // `named("root")` gives "Sett_Logout_safe-logout-dialog-root"; the style sheets have to use the
  // same names.
  const named = (name: string) => `Sett_Logout_safe-logout-dialog-${name}`;
  UI_openDialog(
    { className: named("root"), contentClassName: named("content"), bodyClassName: named("body") },
    <quelby-full-page-message
      className={named("heading")}
      image="sync-icon.svg"
      heading={I18N_pickCurrent({ enGB: "Syncing in progress" })}
    >
      <div className={named("text")}>
        {I18N_pickCurrent({
          enGB: "You still have data that has not been uploaded on this device. We will try to upload it after you log out, but it will not upload unless the app is in use. If you have incomplete reports, you will need to log back into Quelby on this device to complete them.",
        })}
      </div>
      <quelby-spacer vertical-spacing={20} />
      <quelby-popup-button color="purple" onClick={() => void safeLogout()}>
        {I18N_pickCurrent({ enGB: "Log out" })}
      </quelby-popup-button>
      <quelby-popup-button color="white" onClick={UI_closeDialog}>
        {I18N_pickCurrent({ enGB: "Go back" })}
      </quelby-popup-button>
    </quelby-full-page-message>,
  );
}
