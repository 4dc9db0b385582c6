/*
 * Draws the release, the server and any white-label app name as one large button. A tap anywhere
 * on it sends the debug information, and nothing here waits for that to finish.
 */
import type { Theme } from "../../../base/config/server-prefs.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import { Sett_sendDebugInfo } from "../../../domain/support/send-dump.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_slug, I18N_translate } from "../../../i18n/translate.ts";
import { serverName } from "./server-name.ts";

/**
 * Without a theme, or with one that has no `appName`, the white-label line is left out.
 */
type Props = { version: { name: string; number: string }; theme?: Theme };

/** Which release this is and whose server it works with. A tap sends support what they need to help. */
export function Sett_About({ version, theme }: Props) {
  // There may be no customer in the store; the server's line is then filled with an empty text
  // instead of failing in `serverName`.
  const { customer } = DS_getData();
  return (
    <button type="button" className="Sett_About" onClick={() => void Sett_sendDebugInfo()}>
      <span>{I18N_translate("Sett.about.release", [version.name, version.number])}</span>
      <span>{I18N_translate("Sett.about.onTheServer", [customer ? serverName(customer) : ""])}</span>
      {theme?.appName && (
        <span className="Sett_About_whiteLabel">
          {I18N_pickCurrent({ enGB: "You are using the" })}
          <strong>{I18N_slug(theme.appName)}</strong>
        </span>
      )}
      <span className="Sett_About_poweredBy">
        <span className="icon icon-tick" />
        <span>
          {I18N_pickCurrent({ enGB: "Powered by" })}
          <strong>Quelby</strong>
        </span>
      </span>
    </button>
  );
}
