import { createRef, type ReactNode } from "react";
import { Base_Component } from "../base-component.tsx";

type Props = { render: () => ReactNode; placeholder?: ReactNode };

/** Holds the place of something costly until it comes near the visible part of the page. */
export class UI_Lazy extends Base_Component<Props, { visible: boolean }> {
  override state = { visible: false };
  private readonly block = createRef<HTMLDivElement>();
  private observer?: IntersectionObserver;

  override componentDidMount() {
    const block = this.block.current!;
    this.observer = new IntersectionObserver(
      (entries) => {
        if (!entries.some(({ isIntersecting }) => isIntersecting)) return;
        this.observer?.disconnect();
        this.setState({ visible: true });
      },
      // The margin grows only the root itself, so that must be what scrolls.
      { root: scrollingAncestor(block), rootMargin: "1000px" },
    );
    this.observer.observe(block);
  }

  override componentWillUnmount() {
    this.observer?.disconnect();
  }

  tryRender() {
    const { render, placeholder } = this.props;
    return (
      <div className="UI_Lazy" ref={this.block}>
        {this.state.visible ? render() : placeholder}
      </div>
    );
  }
}

function scrollingAncestor(element: Element): Element | null {
  for (let parent = element.parentElement; parent; parent = parent.parentElement) {
    if (/auto|scroll/.test(getComputedStyle(parent).overflowY)) return parent;
  }
  return null;
}
