/*
 * Loads the procedures and units on mount, builds a name index over them and draws the rows that
 * its searches hand back. Typing stores the term and asks the index again. A search may call back
 * twice, and each list replaces `results` as a whole. Scanning runs apart from this: the button in
 * the header opens what it finds by itself, and an unknown code only sets `lookupFailed`, which
 * brings up a dialog beside the list.
 */
import { createRef, startTransition } from "react";
import { Base_Component } from "../../app-core/base-component.tsx";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore_tryRender } from "../../app-core/error/try-render.tsx";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { AppCore__page__TopBar } from "../../app-core/page/top-bar.tsx";
import { AppCore__page__TopBarSettingsButton } from "../../app-core/page/top-bar-buttons.tsx";
import { AppCore__page__TopBarTitle } from "../../app-core/page/top-bar-title.tsx";
import { UI_BackButton } from "../../app-core/ui/back-button.tsx";
import { AppCore__ui__NoMatches } from "../../app-core/ui/no-matches.tsx";
import {
  AppCore_stateCell,
  type PromiseState,
  PromiseState_cancelAll,
  PromiseState_controller,
  PromiseState_notTriggered,
} from "../../app-core/ui/promise-state.tsx";
import { AppCore__ui__SearchBox } from "../../app-core/ui/search-box.tsx";
import { Cust_isSingleLocationMode } from "../../base/config/preferences.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { I18N_inCapitals } from "../../i18n/capitals.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Sett_goToPage } from "../../router/routes/settings.ts";
import { Rout_toTodo } from "../../router/routes/todo.ts";
import { Rout_setSearchReturn } from "../../router/tab-returns.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { Navi_DefaultTopBar } from "../frame/app-bar.tsx";
import { AppCore__page__BottomBar } from "../frame/bottom-bar.tsx";
import { NameIndex } from "./parts/name-index.ts";
import { ScanButton } from "./parts/scan-button.tsx";
import { type SearchItem, Srch_fetchSearchItems } from "./parts/search-items.ts";
import { Srch_SearchResult } from "./parts/search-result.tsx";
import "./search.css";

/**
 * `results` can lag behind `searchTerm`: they belong to the last search that had something to
 * show.
 */
type State = {
  searchItemsState: PromiseState<NameIndex<SearchItem>>;
  searchTerm: string;
  /** Nothing before the first search. */
  results: SearchItem[] | null;
  /** A scanned code belongs to nothing on this device. */
  lookupFailed: boolean;
};

const title = { enGB: "Search" };

/** Finds procedures and units by name, on the device alone. */
export class Srch_Page extends Base_Component<object, State> {
  override state: State = {
    searchItemsState: PromiseState_notTriggered,
    searchTerm: "",
    results: null,
    lookupFailed: false,
  };
  readonly promiseManagers = {
    searchItems: PromiseState_controller<NameIndex<SearchItem>>(
      Base_commonDeps,
      AppCore_stateCell(this, "searchItemsState"),
    ),
  };
  /**
   * Lets `search` bring the top of the list back into view.
   */
  private readonly content = createRef<HTMLDivElement>();

  override componentDidMount() {
    // Not awaited: a failed write goes to `simpleError` and does not hold up the list.
    DB_lookup("homePage").set("search").catch(simpleError);
    Rout_setSearchReturn(null);
    this.promiseManagers.searchItems.trigger(async () => {
      const index = new NameIndex(await Srch_fetchSearchItems());
      // The term is read only now, since the person may have typed while the items were loading,
      // when `search` had no index to ask. An empty term shows the first 100 names. Without
      // waiting for the end of the search, the index is returned at its first pause at the latest,
      // and resembling names may follow.
      index.find(this.state.searchTerm, this.showResults);
      return index;
    });
  }

  override componentWillUnmount() {
    PromiseState_cancelAll(this.promiseManagers);
  }

  /**
   * The dialog stands outside the rendering of the search items, so an unknown code is reported
   * even while they are loading or after they failed to load.
   */
  tryRender() {
    const deps = Base_commonDeps();
    return (
      <AppCore__page__Page
        deps={deps}
        header={this.renderHeader()}
        footer={AppCore__page__BottomBar("search")}
      >
        {AppCore_tryRender(deps, () => (
          <div ref={this.content} className="Srch_Page">
            {this.promiseManagers.searchItems.render(() => this.renderResults())}
            {this.state.lookupFailed && (
              <AppCore__ui__NoMatches
                language={deps.language}
                actions={[
                  {
                    label: I18N_pickCurrent({ enGB: "Okay" }),
                    color: "purple",
                    onClick: this.closeNoMatches,
                  },
                ]}
                onClose={this.closeNoMatches}
              />
            )}
          </div>
        ))}
      </AppCore__page__Page>
    );
  }

  /**
   * The search box and the scan button belong to the header and so do not depend on the loaded
   * items. In single location mode the left button leads to the settings, otherwise back to the
   * to-do page.
   */
  private renderHeader() {
    const deps = Base_commonDeps();
    return (
      <>
        {Cust_isSingleLocationMode() ? (
          <AppCore__page__TopBar
            deps={deps}
            leftButton={<AppCore__page__TopBarSettingsButton onClick={() => Sett_goToPage()} />}
          >
            <AppCore__page__TopBarTitle deps={deps} header={I18N_inCapitals(I18N_pickCurrent(title))} />
          </AppCore__page__TopBar>
        ) : (
          <Navi_DefaultTopBar
            title={I18N_pickCurrent(title)}
            leftButton={<UI_BackButton onBack={Rout_toTodo} />}
          />
        )}
        <div className="Srch_Page_box">
          <AppCore__ui__SearchBox
            deps={deps}
            placeholder={I18N_pickCurrent(title)}
            searchTerm={this.state.searchTerm}
            onChange={this.search}
            rightNode={<ScanButton onUnknownCode={() => this.setState({ lookupFailed: true })} />}
          />
        </div>
      </>
    );
  }

  private renderResults() {
    // Null draws neither rows nor a message, while an empty list draws "Nothing found". The status
    // element is there from the start because screen readers announce changes within it. Row keys
    // join type and id, so procedure 1 and unit 1 stay apart.
    const { results } = this.state;
    return (
      <>
        <div className="Srch_Page_results">
          {results?.map((item) => (
            <Srch_SearchResult key={`${item.type}${item.id}`} searchItem={item} />
          ))}
        </div>
        <div className="Srch_Page_nothing" role="status">
          {results?.length === 0 && I18N_pickCurrent({ enGB: "Nothing found" })}
        </div>
      </>
    );
  }

  private closeNoMatches = () => this.setState({ lookupFailed: false });

  private search = (searchTerm: string) => {
    // Set outside the transition, so that the box follows each letter at once.
    this.setState({ searchTerm });
    this.content.current?.scrollIntoView(); // the best match comes first
    // There is no index until loading ends; the first search then picks up the stored term. Later
    // calls go to the same index, where a new search ends the one before.
    const index = this.promiseManagers.searchItems.maybeGet();
    // Typing comes first, drawing rows after it.
    index?.find(searchTerm, (results) => startTransition(() => this.showResults(results)));
  };

  /**
   * When no name contains the text, `find` calls this only at its end, so the rows of the previous
   * text stay until then.
   */
  private showResults = (results: SearchItem[]) => this.setState({ results });
}
