/*
 * Shows the storage quota as a titled section with one paragraph per line of text. The caller
 * passes the quota in, and describe turns its status into lines: a single sentence while there are
 * no figures, three lines once there are. Nothing is fetched or remembered here.
 */
import { UI_formatFileSize } from "../../../app-core/media/file-sizes.ts";
import type { StorageQuota } from "../../../domain/account/settings-store.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_translate } from "../../../i18n/translate.ts";
import { User_locale } from "../../../session/user.ts";

/** How much of the device's storage the app uses, and how much it may. */
export function Sett_Storage({ quota }: { quota: StorageQuota }) {
  // The text doubles as the key, so the lines for one quota have to differ from each other.
  return (
    <section>
      <h3>{I18N_pickCurrent({ enGB: "Storage" })}</h3>
      {describe(quota).map((line) => (
        <p key={line}>{line}</p>
      ))}
    </section>
  );
}

function describe(quota: StorageQuota): string[] {
  switch (quota.status) {
    case "ready":
      return [I18N_pickCurrent({ enGB: "Failed to request quota. Please try reloading the page." })];
    case "loading":
      return [I18N_pickCurrent({ enGB: "Loading quota information..." })];
    case "failure":
      return [I18N_pickCurrent({ enGB: "Unable to get the quota information on this device at this time." })];
    case "success": {
      const { usedBytes, grantedBytes } = quota;
      // A page that may store nothing is full.
      const share = grantedBytes > 0 ? usedBytes / grantedBytes : 1;
      // With 1,500,000 of 6,000,000 bytes used the share is 0.25, which the percent style writes
      // as 25% in an English locale.
      return [
        I18N_translate("Sett.storagePercentFull", [
          share.toLocaleString(User_locale(), { style: "percent" }),
        ]),
        I18N_translate("Sett.storageLimit", [UI_formatFileSize(grantedBytes)]),
        I18N_translate("Sett.currentUse", [UI_formatFileSize(usedBytes)]),
      ];
    }
  }
}
