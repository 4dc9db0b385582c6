/*
 * Shows either an index of links or one demo, chosen by the component part of the address. The
 * page owns the state that demos share and hands it to them with a way to change it, so a change
 * renders the page again and calls the demo anew. Units are read from the local database at
 * mounting and cancelled at unmounting.
 */
import type { ReactNode } from "react";
import { Base_Component } from "../../app-core/base-component.tsx";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import type { Stage, StageState } from "../../app-core/demo.tsx";
import {
  AppCore_stateCell,
  type PromiseState,
  PromiseState_cancelAll,
  PromiseState_controller,
  PromiseState_notTriggered,
} from "../../app-core/ui/promise-state.tsx";
import type { RoutedPage } from "../../router/route.ts";
import { Rout_toPlayground } from "../../router/routes/single-pages.ts";
import { units } from "../../storage/main-db/main-db.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import { demos } from "./demos.ts";
import "./playground.css";

type State = StageState & { unitsState: PromiseState<Unit[]> };

/**
 * Written out by hand: a demo gets a link only if its key is here, and opens only if the table has
 * the key. Keep the order alphabetical, as the browser test compares it with a sorted copy.
 */
const keys = `
  action-button action-modal choose-workflow color-palette comment create-comment file-button icons
  image-cover images key-value lazy-list loading-ellipsis no-space-warning notification-bell
  open-report-warning page psts-comment-count rounded-button search-box search-results side-scroll-list
  spinner summary-page tabs thumbnail todo-item unit-barcode
`
  .trim()
  .split(/\s+/);

/** For developers: the kit's widgets one at a time, at an address that no menu leads to. */
export class UI_Playground extends Base_Component<Pick<RoutedPage, "params">, State> {
  override state: State = {
    boolean1: false,
    selectedTab: "done",
    isActionModalOpen: false,
    unitsState: PromiseState_notTriggered,
  };
  /**
   * The controller writes its progress into unitsState, so each step of the load goes through this
   * component's state.
   */
  readonly promiseManagers = {
    units: PromiseState_controller<Unit[]>(Base_commonDeps, AppCore_stateCell(this, "unitsState")),
  };

  override componentDidMount() {
    // Loads for any address, the index included; the database must be open by then.
    this.promiseManagers.units.trigger(() => units().toArray());
  }

  override componentWillUnmount() {
    PromiseState_cancelAll(this.promiseManagers);
  }

  tryRender() {
    return <div className="UI_Playground">{this.renderContent()}</div>;
  }

  private renderContent(): ReactNode {
    const { component } = this.props.params;
    if (!component) return <Index />;
    // An own-key check, because the key comes from the address: a plain lookup of "constructor"
    // would find an inherited function and call it.
    if (!Object.hasOwn(demos, component)) {
      return <div className="UI_Playground_unrecognized">Unrecognized component</div>;
    }
    // setState merges, so a demo passes just the fields it changes and the others stay.
    const change: Stage["change"] = (changes) => this.setState(changes as State);
    // Called as a plain function, not drawn as a component, so a demo has no hooks or state of its
    // own; what must last goes through change.
    return demos[component]!({ ...this.state, change, units: this.promiseManagers.units });
  }
}

function Index() {
  return (
    <div className="UI_Playground_index-container">
      {keys.map((key) => (
        <a
          key={key}
          className="UI_Playground_index-link"
          href={`#/playground/${key}`}
          onClick={(event) => {
            // Stops the browser from following the link, since the router call does it. The href
            // still serves for opening in a new tab.
            event.preventDefault();
            Rout_toPlayground(key);
          }}
        >
          {key}
        </a>
      ))}
    </div>
  );
}
