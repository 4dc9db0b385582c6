import { Base_select } from "../../../app-core/select.tsx";
import { UI_closeDialog, UI_openDialog } from "../../../app-core/ui/dialog.tsx";
import { DS_setData } from "../../../base/store/data-store.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import { Util_sleep } from "../../../base/util/async.ts";
import { Util_second } from "../../../base/util/time.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_translate } from "../../../i18n/translate.ts";
import { holdSession } from "../../../sync/session.ts";
import { Auth_logout } from "../logout.ts";
import { Sync_hasUnsyncedData } from "../unsynced.ts";

/** The server has ended the session of somebody whose work is all sent. */
export async function Sync_forcedLogout({
  logout = Auth_logout,
  sleep = Util_sleep,
  hasUnsyncedData = Sync_hasUnsyncedData,
} = {}): Promise<void> {
  if (DS_getData().forcedLogoutCanLogoutWithoutWarning) return logout();
  const session = holdSession();
  const title = <span style={{ color: "var(--red)" }}>{I18N_pickCurrent({ enGB: "Session expired" })}</span>;
  UI_openDialog({ title, onRequestClose: undefined }, <Countdown />);
  for (let forcedLogoutCount = 5; forcedLogoutCount > 0; forcedLogoutCount--) {
    DS_setData("ForcedLogoutCountdown", () => ({ forcedLogoutCount }));
    await sleep(Util_second);
  }
  if (!session.isCurrent()) return;
  // A photo or an upload may have come to an end meanwhile, and wait to be sent. What can't be told may be lost.
  if (await hasUnsyncedData().catch(() => true)) UI_closeDialog();
  else await logout();
}

function Countdown() {
  return Base_select(
    ({ forcedLogoutCount }) => ({ forcedLogoutCount }),
    ({ forcedLogoutCount }) => <p>{I18N_translate("User.forcedLogoutMessage", [forcedLogoutCount])}</p>,
  );
}
