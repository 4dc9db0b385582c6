/*
 * Builds the settings list from the shared table of pages, so a page added there appears here
 * without a change. The logout button and the release details come after the entries.
 */
import { appVersion, releaseName } from "../../../base/settings.ts";
import type { SettingsPage } from "../../../router/routes/settings.ts";
import { Sett_goToPage } from "../../../router/routes/settings.ts";
import { Sett_About } from "./about.tsx";
import { Sett_Logout } from "./log-out.tsx";
import { type SettingsView, settingsPages } from "./settings-pages.tsx";

type Props = { page: string | null; view: SettingsView };

/** Lists every page that this person may open, the button to log out, and which release this is. */
export function Navigation({ page, view }: Props) {
  // The entries keep the order in which the table is written. One whose `entry` is missing or
  // returns nothing is skipped, and `page` marks the open one; when it is null, none is marked.
  return (
    <nav className="Sett_Settings_navigation Base_scroll-y">
      {(Object.keys(settingsPages) as SettingsPage[]).map((key) => {
        const entry = settingsPages[key].entry?.(view);
        return (
          entry && (
            <button
              key={key}
              type="button"
              className="Sett_Settings_entry"
              aria-current={key === page ? "page" : undefined}
              onClick={() => Sett_goToPage(key)}
            >
              {entry}
            </button>
          )
        );
      })}
      <Sett_Logout />
      <Sett_About version={{ number: appVersion, name: releaseName }} theme={view.theme} />
    </nav>
  );
}
