/*
 * Draws the waiting screen in two stages. Without a theme it shows a neutral animated picture;
 * once the theme is passed in, the customer's logo and a spinner in the primary colour take its
 * place. The component keeps no state, so the caller moves it on by changing the props.
 */
import { AppCore_CachedImage } from "../../app-core/media/cached-image.tsx";
import { AppCore__ui__Spinner } from "../../app-core/ui/spinner.tsx";
import type { Theme } from "../../base/config/server-prefs.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_slug } from "../../i18n/translate.ts";

/** Shown while a person's data is downloaded, with the customer's logo and colour as soon as they are known. */
export function Auth_Loading({ theme, takingAWhile }: { theme?: Theme; takingAWhile?: boolean }) {
  // The second paragraph is present even while it is empty, because screen readers announce
  // changes inside a status region more reliably than a region that has just appeared. An empty
  // login message falls through to the built-in greeting by way of "||".
  return (
    <>
      <div className="Auth_progress">
        {theme ? (
          <>
            <AppCore_CachedImage className="Auth_logo" src={theme.logo} />
            <AppCore__ui__Spinner color={theme.colors?.primary} size={28} />
          </>
        ) : (
          <img className="Auth_loader-image" src="res/Process-loader.gif" alt="" width="160" height="160" />
        )}
      </div>
      <p className="Auth_welcome" role="status">
        {I18N_slug(theme?.loginMessage) || I18N_pickCurrent({ enGB: "Hey, how are you today?" })}
      </p>
      <p className="Auth_taking-awhile" role="status">
        {takingAWhile && I18N_pickCurrent({ enGB: "Hmm, this is taking longer than usual" })}
      </p>
    </>
  );
}
