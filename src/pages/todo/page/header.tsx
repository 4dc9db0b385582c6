/*
 * Draws the top of the page: a bar with the title and a settings button, and the two tabs under
 * it. Header keeps no state of its own: the selected tab and the count come in as props, and a
 * choice goes out through onTabChange, so the caller has to pass the new tab back in.
 */
import type { ReactNode } from "react";
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { IconButton } from "../../../app-core/controls/icon-button.tsx";
import { AppCore__page__TopBar } from "../../../app-core/page/top-bar.tsx";
import { AppCore__page__TopBarSettingsButton } from "../../../app-core/page/top-bar-buttons.tsx";
import { AppCore__page__TopBarTitle } from "../../../app-core/page/top-bar-title.tsx";
import { AppCore__ui__SettingsIcon } from "../../../app-core/ui/icons.tsx";
import { UI_Tabs } from "../../../app-core/ui/tabs.tsx";
import { Cust_isSingleLocationMode } from "../../../base/config/preferences.ts";
import { I18N_inCapitals } from "../../../i18n/capitals.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { Sett_goToPage } from "../../../router/routes/settings.ts";
import { Navi_DefaultTopBar } from "../../frame/app-bar.tsx";
import type { Tab } from "./lists.ts";

/**
 * The tab may be undefined, and is then handed to UI_Tabs as it is, with none put in its place.
 */
type Props = { deps: CommonDeps; tab?: Tab; toDoCount: number; onTabChange: (tab: Tab) => void };

export function Header({ deps, tab, toDoCount, onTabChange }: Props) {
  return (
    <>
      {topBar(deps)}
      <UI_Tabs
        selectedTab={tab}
        onChange={onTabChange}
        tabs={[
          { key: "todo", label: "Todo.ToDoPage.todo", itemCount: toDoCount },
          { key: "done", label: "Todo.ToDoPage.done" },
        ]}
      />
    </>
  );
}

/**
 * Called as a plain function, not drawn as a component, so it runs again with each render of
 * Header and reads the location mode afresh.
 */
function topBar(deps: CommonDeps): ReactNode {
  const title = I18N_pickCurrent({ enGB: "To Do" });
  const openSettings = () => Sett_goToPage();
  if (Cust_isSingleLocationMode()) {
    return (
      <AppCore__page__TopBar
        deps={deps}
        leftButton={<AppCore__page__TopBarSettingsButton onClick={openSettings} />}
      >
        <AppCore__page__TopBarTitle deps={deps} header={I18N_inCapitals(title)} />
      </AppCore__page__TopBar>
    );
  }
  // Built only for the default bar, since the single-location bar returned above has its own
  // settings button.
  const settings = (
    <IconButton
      label={I18N_pickCurrent({ enGB: "Settings" })}
      style={{ color: "var(--grey1)", fill: "var(--grey1)" }}
      onClick={openSettings}
    >
      <AppCore__ui__SettingsIcon />
    </IconButton>
  );
  return <Navi_DefaultTopBar title={title} leftButton={settings} />;
}
