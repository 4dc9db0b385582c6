/*
 * Shows a full page without header or footer that says the address leads nowhere, and offers one
 * button. The button calls Rout_back in either case; only its label depends on the history. When
 * hashHistory.isFirst() holds, the label comes from the named translation, because "Go to previous
 * page" would promise a page that is not there.
 */
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { UI_RoundedButton } from "../../app-core/ui/rounded-button.tsx";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_translateNamed } from "../../i18n/translate.ts";
import { hashHistory } from "../../router/history.ts";
import { Rout_back } from "../../router/navigate.ts";
import "./router.css";

export function Base_PageNotFound() {
  return (
    <AppCore__page__Page deps={Base_commonDeps()} hideHeader hideFooter>
      <div className="Base_PageNotFound">
        <img src="res/group.svg" alt="" />
        <h1>{I18N_pickCurrent({ enGB: "Oh no, this page doesn't exist!" })}</h1>
        <p>{I18N_pickCurrent({ enGB: "We can't seem to find the page you're looking for." })}</p>
        <UI_RoundedButton
          style="primary"
          buttonText={
            hashHistory.isFirst()
              ? I18N_translateNamed("Base.PageNotFound.buttonLabel")
              : I18N_pickCurrent({ enGB: "Go to previous page" })
          }
          onClick={Rout_back}
        />
      </div>
    </AppCore__page__Page>
  );
}
