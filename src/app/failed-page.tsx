import { useEffect } from "react";
import { Base_commonDeps } from "../app-core/common-deps.ts";
import { AppCore__error__RenderErrorMessage } from "../app-core/error/render-error-message.tsx";
import { AppCore__page__Page } from "../app-core/page/page.tsx";
import { AppCore__page__TopBar } from "../app-core/page/top-bar.tsx";
import {
  AppCore__page__TopBarBackButton,
  AppCore__page__TopBarSettingsButton,
} from "../app-core/page/top-bar-buttons.tsx";
import { Rout_back } from "../router/navigate.ts";
import { Sett_goToPage } from "../router/routes/settings.ts";

let isShown = false;

export const isFailedPageShown = (): boolean => isShown;

function noteShown(): () => void {
  isShown = true;
  setPull("auto"); // a pull loads the app anew: missing code may come no other way
  return () => {
    isShown = false;
    setPull("");
  };
}

/** The page's body keeps a pull to itself, too. */
function setPull(behaviour: "auto" | ""): void {
  for (const { style } of document.querySelectorAll<HTMLElement>("html, main")) {
    style.overscrollBehaviorY = behaviour;
  }
}

/** Stands in place of a page that failed or whose code did not come. The settings can still be opened from it. */
export function FailedPage() {
  useEffect(noteShown, []);
  const deps = Base_commonDeps();
  const header = (
    <AppCore__page__TopBar
      deps={deps}
      leftButton={<AppCore__page__TopBarBackButton onClick={Rout_back} />}
      rightButton={<AppCore__page__TopBarSettingsButton onClick={() => Sett_goToPage()} />}
    />
  );
  return (
    <AppCore__page__Page deps={deps} header={header} hideFooter>
      <AppCore__error__RenderErrorMessage {...deps} />
    </AppCore__page__Page>
  );
}
