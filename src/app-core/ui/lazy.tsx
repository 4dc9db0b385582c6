import { createRef, type ReactNode } from "react";
import { Base_Component } from "../base-component.tsx";
import { isInView, whenNear } from "./when-near.ts";

type Props = { render: () => ReactNode; placeholder?: ReactNode };

/** Holds the place of something costly until it comes near the visible part of the page. */
export class UI_Lazy extends Base_Component<Props, { visible: boolean }> {
  override state = { visible: false };
  readonly element = createRef<HTMLDivElement>();
  private stopWaiting?: () => void;

  override componentDidMount() {
    const draw = () => this.setState({ visible: true });
    // What lies in view is drawn before anybody sees its place empty.
    if (isInView(this.element.current!)) draw();
    else this.stopWaiting = whenNear(this.element.current!, draw);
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
