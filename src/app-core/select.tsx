import type { ReactNode } from "react";
import type { AppData } from "../base/store/app-data.ts";
import { Util_shallowEqual } from "../base/util/equality.ts";
import { Base_Component, type RootContext } from "./base-component.tsx";

type Selector<Value> = (data: AppData) => Value;
type Render<Value> = (value: Value, context: RootContext) => ReactNode;

/** Shows what `selector` picks from the global store, again whenever a picked value is replaced. */
export function Base_select<Value extends object>(selector: Selector<Value>, render: Render<Value>) {
  return <Base_DataSelector selector={selector as Selector<object>} render={render as Render<object>} />;
}

export class Base_DataSelector extends Base_Component<
  { selector: Selector<object>; render: Render<object> },
  { value: object }
> {
  constructor(props: Base_DataSelector["props"], context: RootContext) {
    super(props, context);
    this.state = { value: this.pick() };
  }

  override componentDidMount() {
    this.context.dataSubscribe(this.onDataChange);
    this.onDataChange(); // the store may have changed since the constructor ran
  }

  override componentWillUnmount() {
    this.context.dataUnsubscribe(this.onDataChange);
  }

  onDataChange = () => {
    const value = this.pick();
    // `last` includes earlier changes of the same moment, which may not be on the screen yet.
    this.setState((last) => (Util_shallowEqual(value, last.value) ? null : { value }));
  };

  tryRender() {
    return this.props.render(this.state.value, this.context);
  }

  private pick(): object {
    const value = this.props.selector(this.data);
    if (Object.getPrototypeOf(value ?? 0) !== Object.prototype) {
      throw new Error("Cannot shallow compare if selector doesn't return an object");
    }
    return value;
  }
}
