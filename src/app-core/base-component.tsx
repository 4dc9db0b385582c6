import { Component, createContext, type ReactNode } from "react";
import type { Bus } from "../base/bus.ts";
import type { AppData } from "../base/store/app-data.ts";
import { dataSubscribe, dataUnsubscribe } from "../base/store/data-store.ts";
import { DS_getData } from "../base/store/get-data.ts";
import { Util_shallowEqual } from "../base/util/equality.ts";
import { applyState, whenGone } from "./apply-state.ts";

/** Handed down by the start-up: nothing else knows the bus. */
type Operations = { getBus(): Bus };

/** What the root screen hands to every base component. Its value never changes while the app runs. */
export type RootContext = {
  /** The live record of the global store. */
  data: AppData;
  dataSubscribe(onChange: () => void): void;
  dataUnsubscribe(onChange: () => void): void;
  operations: Operations;
};

/** Without a provider (a single widget in a test) components follow the real store and have no operations. */
export const RootContext = createContext<RootContext>({
  get data() {
    return DS_getData();
  },
  dataSubscribe: (onChange) => dataSubscribe(onChange),
  dataUnsubscribe: (onChange) => dataUnsubscribe(onChange),
  operations: {} as Operations,
});

/** The base of screens and widgets that read the global store. Subclasses implement `tryRender`. */
export abstract class Base_Component<Props = object, State = object> extends Component<Props, State> {
  static override contextType = RootContext;
  declare context: RootContext;
  readonly data: AppData;
  readonly operations: Operations;

  constructor(props: Props, context: RootContext) {
    super(props, context);
    this.data = context.data;
    this.operations = context.operations;
    whenGone(this);
  }

  abstract tryRender(): ReactNode;

  override render(): ReactNode {
    return this.renderCatch(() => this.tryRender());
  }

  /** The start-up replaces this on the prototype with the guard that reports and shows the error card. */
  renderCatch(render: () => ReactNode): ReactNode {
    try {
      return render();
    } catch {
      return <div>Render Failed</div>;
    }
  }

  setStateAsync<Key extends keyof State>(changes: Pick<State, Key>): Promise<void> {
    return applyState(this, changes);
  }
}

/** Renders only when its props or state differ at their top level. */
export abstract class Base_PureComponent<Props = object, State = object> extends Base_Component<
  Props,
  State
> {
  override shouldComponentUpdate(props: Readonly<Props>, state: Readonly<State>): boolean {
    return !Util_shallowEqual(this.props, props) || !Util_shallowEqual(this.state, state);
  }
}
