import { Component, createRef, type ReactNode } from "react";

const mainHeading = "h1, [role=heading][aria-level='1']";
/** What the document was called before any page named it. */
let appName: string | undefined;

type Props = { path: string; title?: string; children?: ReactNode };

/**
 * The element of a page's frame. When another page opens, it scrolls the body to the top and gives the heading the
 * focus, so that keyboard and screen reader begin there. The heading also gives the document its title.
 */
export class PageArea extends Component<Props> {
  private readonly area = createRef<HTMLDivElement>();
  private readonly changes = new MutationObserver(() => this.introduce());
  /** What had the focus when the page opened. If people have moved it since, the heading does not take it. */
  private left: Element | null = document.body;

  override componentDidMount() {
    appName ??= document.title;
    this.changes.observe(this.area.current!, { childList: true, characterData: true, subtree: true });
    this.introduce();
  }

  override getSnapshotBeforeUpdate() {
    return document.activeElement;
  }

  override componentDidUpdate({ path }: Props, _: object, focused: Element | null) {
    if (path === this.props.path) return;
    this.area.current!.querySelector("main")!.scrollTop = 0;
    this.left = focused;
    this.introduce();
  }

  override componentWillUnmount() {
    this.changes.disconnect();
  }

  override render() {
    return (
      <div className="AppCore__page__Page" ref={this.area}>
        {this.props.children}
      </div>
    );
  }

  /** Runs again whenever something changes: a record's name may come after its page. */
  private introduce() {
    const heading = this.area.current!.querySelector<HTMLElement>(mainHeading);
    const name = heading?.textContent?.trim();
    const title = this.props.title || name;
    // Some dialogs look like a page: the document keeps the title of the page beneath.
    if (!this.area.current!.closest("dialog")) document.title = title ? `${title} – ${appName}` : appName!;
    if (!heading || !name) return;
    if (this.left === document.activeElement && !this.left?.matches("[role=tab]")) {
      heading.tabIndex = -1;
      heading.focus({ preventScroll: true });
    }
    this.left = null;
  }
}
