/*
 * Stacks the sections that help with a problem: contact, storage, unsynced reports, debug file and
 * sync state. The quota is the one piece of data handed down to them, and Sett_App asks for it
 * when this page's address opens. The list of unsynced reports reads the legacy state itself.
 */
import { RaisedButton } from "../../app-core/controls/button.tsx";
import type { StorageQuota } from "../../domain/account/settings-store.ts";
import { Sett_downloadDebugInfo } from "../../domain/support/download-dump.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Navi_SyncInfo } from "../frame/sync-status.tsx";
import { Sett_Contact } from "./parts/contact.tsx";
import { PageContent, PageTitle, type SettingsPageProps } from "./parts/page.tsx";
import { Sett_Storage } from "./parts/storage.tsx";
import { Sett_UnsyncedReports } from "./parts/unsynced-reports.tsx";

/** What helps when something goes wrong. */
export function Sett_Troubleshooting({ quota, onBack }: SettingsPageProps & { quota: StorageQuota }) {
  // No status of the quota is singled out here: loading and failure are dealt with inside
  // Sett_Storage, so the other sections show regardless.
  return (
    <>
      <PageTitle onBack={onBack}>{I18N_pickCurrent({ enGB: "Troubleshooting" })}</PageTitle>
      <PageContent className="troubleshooting">
        <Sett_Contact />
        <Sett_Storage quota={quota} />
        <Sett_UnsyncedReports />
        <section>
          <h3>{I18N_pickCurrent({ enGB: "Support" })}</h3>
          <RaisedButton
            className="Sett_Troubleshooting_button"
            label={I18N_pickCurrent({ enGB: "Create debug file" })}
            onClick={() => void Sett_downloadDebugInfo()}
          />
        </section>
        <section>
          <h3>{I18N_pickCurrent({ enGB: "Sync Data" })}</h3>
          <Navi_SyncInfo />
        </section>
      </PageContent>
    </>
  );
}
