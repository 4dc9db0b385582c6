import { createRef, type ReactNode } from "react";
import { Base_Component } from "../base-component.tsx";
import { whenNear } from "./when-near.ts";

type Props = { render: () => ReactNode; placeholder?: ReactNode };

/** Holds the place of something costly until it comes near the visible part of the page. */
export class UI_Lazy extends Base_Component<Props, { visible: boolean }> {
  override state = { visible: false };
  readonly element = createRef<HTMLDivElement>();
  private stopWaiting?: () => void;

  override componentDidMount() {
    this.stopWaiting = whenNear(this.element.current!, () => this.setState({ visible: true }));
  }

  override componentWillUnmount() {
    this.stopWaiting?.();
  }

  tryRender() {
    const { render, placeholder } = this.props;
    const { visible } = this.state;
    // Without any height all rows of a list would lie in the visible part, and be drawn.
    return (
      <div className="UI_Lazy" ref={this.element} style={{ minHeight: visible ? undefined : 50 }}>
        {visible ? render() : placeholder}
      </div>
    );
  }
}
