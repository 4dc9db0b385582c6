import { clickDownloadLink } from "../../app-core/media/open-file.ts";
import { UI_showSnackbar } from "../../app-core/ui/snackbar.tsx";
import { Plat_isDevice } from "../../base/device/host.ts";
import { Sett_share } from "../../base/device/share.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { Util_minute } from "../../base/util/time.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { allTables, dumpText, Sett_buildDebugDump } from "./debug-dump/build.ts";

/** Hands the dump to the person, who passes it on to support. */
export async function Sett_downloadDebugInfo(): Promise<void> {
  Logg_trackEvent("Start", { label: "Sett.downloadDebugInfo" });
  const text = dumpText(await Sett_buildDebugDump(allTables), 2);
  if (Plat_isDevice()) await share(text);
  else download(text);
  UI_showSnackbar(I18N_pickCurrent({ enGB: "Finished downloading debug file" }));
}

function share(message: string): Promise<void> {
  return new Promise((resolve, reject) => {
    Sett_share({ subject: "Quelby Debug File", message }, resolve, reject);
  });
}

/** As an object address: browsers refuse data addresses of that length. */
function download(text: string): void {
  const address = URL.createObjectURL(new Blob([text], { type: "text/plain;charset=utf-8" }));
  clickDownloadLink(address, "Quelby-Log.json");
  setTimeout(() => URL.revokeObjectURL(address), Util_minute); // the browser may still be reading it
}
