import { createRef, type ReactNode } from "react";
import { Base_Component } from "../base-component.tsx";

type Props = { render: () => ReactNode; placeholder?: ReactNode };

/** Holds the place of something costly until it comes near the visible part of the page. */
export class UI_Lazy extends Base_Component<Props, { visible: boolean }> {
  override state = { visible: false };
  readonly element = createRef<HTMLDivElement>();
  private observer?: IntersectionObserver;

  override componentDidMount() {
    const element = this.element.current!;
    this.observer = new IntersectionObserver(
      (entries) => {
        if (!entries.some(({ isIntersecting }) => isIntersecting)) return;
        this.observer?.disconnect();
        this.setState({ visible: true });
      },
      // The margin grows only the root itself, so that must be what scrolls.
      { root: scrollingAncestor(element), rootMargin: "1000px" },
    );
    this.observer.observe(element);
  }

  override componentWillUnmount() {
    this.observer?.disconnect();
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

function scrollingAncestor(element: Element): Element | null {
  for (let parent = element.parentElement; parent; parent = parent.parentElement) {
    const mayScroll = /auto|scroll/.test(getComputedStyle(parent).overflowY); // also where only the width is cut
    if (mayScroll && parent.scrollHeight > parent.clientHeight) return parent;
  }
  return null;
}
