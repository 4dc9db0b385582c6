/*
 * Lays out the settings screen from the page and focus it is given. The page is looked up in the
 * shared table, which supplies both title and content, while the list gets the same view to decide
 * on its entries. Screen size and focus together settle which of the two parts are drawn.
 */
import { classNames } from "../../../app-core/class-names.ts";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../../app-core/page/page.tsx";
import { AppCore__page__TopBar } from "../../../app-core/page/top-bar.tsx";
import { AppCore__page__TopBarCloseButton } from "../../../app-core/page/top-bar-buttons.tsx";
import { AppCore__page__TopBarTitle } from "../../../app-core/page/top-bar-title.tsx";
import { Cust_isSingleLocationMode } from "../../../base/config/preferences.ts";
import { Plat_isSmallScreen } from "../../../base/device/host.ts";
import { I18N_inCapitals } from "../../../i18n/capitals.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { Rout_toHome } from "../../../router/home.ts";
import { Navi_DefaultTopBar, Navi_LeftMenuButton } from "../../frame/app-bar.tsx";
import { Navigation } from "./navigation.tsx";
import { type SettingsView, settingsPages } from "./settings-pages.tsx";
import "../../../css/icons.css";
import "./settings.css";

type Props = SettingsView & { page: string; focus: string };

/** The list of pages and the chosen one: beside each other, or on a small screen one of the two. */
export function Sett_Settings({ page, focus, ...view }: Props) {
  const isSmall = Plat_isSmallScreen();
  const isMenu = focus === "menu";
  // `page` can be any text. The own-property check keeps a word such as "toString" from finding
  // something that every object inherits; an unknown page gives false, and no content is drawn.
  const shown = Object.hasOwn(settingsPages, page) && settingsPages[page as keyof typeof settingsPages];
  // A wide screen draws the list and the page whatever the focus is. A small one draws only the
  // list when the focus is "menu", with no entry marked, and only the page otherwise. The page's
  // title is passed on only outside the menu.
  return (
    <div className={classNames("Sett_Settings", isSmall && "Sett_Settings-small")}>
      <AppCore__page__Page
        deps={Base_commonDeps()}
        title={(!isMenu && shown && shown.entry?.(view)) || undefined}
        header={topBar()}
        leftContent={(!isSmall || isMenu) && <Navigation page={isSmall ? null : page} view={view} />}
        hideFooter
      >
        {(!isSmall || !isMenu) && shown && shown.show(view)}
      </AppCore__page__Page>
    </div>
  );
}

/**
 * In single-location mode the bar has a close button that leads home, in place of the usual bar
 * with its menu button.
 */
function topBar() {
  const title = I18N_pickCurrent({ enGB: "Settings" });
  if (!Cust_isSingleLocationMode()) {
    return <Navi_DefaultTopBar title={title} leftButton={<Navi_LeftMenuButton />} />;
  }
  const deps = Base_commonDeps();
  return (
    <AppCore__page__TopBar
      deps={deps}
      leftButton={<AppCore__page__TopBarCloseButton onClick={() => Rout_toHome()} />}
    >
      <AppCore__page__TopBarTitle deps={deps} header={I18N_inCapitals(title)} />
    </AppCore__page__TopBar>
  );
}
