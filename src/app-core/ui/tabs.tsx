/*
 * Draws a row of tabs and moves an underline beneath the chosen one. The caller keeps the choice:
 * a click goes out through `onChange`, and the bar changes when a new `selectedTab` comes back.
 * After each such drawing the chosen button is measured, as it is when the window changes its
 * size.
 */
import { createRef } from "react";
import { I18N_translateNamed, type ModuleMessageKey } from "../../i18n/translate.ts";
import { Base_Component } from "../base-component.tsx";
import { throttle } from "./throttle.ts";
import "./tabs.css";

type Tab<Key extends string> = {
  key: Key;
  /** The key of its text, or the text itself. */
  label: ModuleMessageKey | { text: string };
  /**
   * Neither 0 nor a missing count shows a circle.
   */
  itemCount?: number;
};
type Props<Key extends string> = {
  tabs: readonly Tab<Key>[];
  /** None until the page knows. */
  selectedTab?: Key;
  onChange: (key: Key) => void;
};

/**
 * Callers get their own keys checked, while the class works with plain strings. The cast holds
 * because `onChange` is only given keys that came in with `tabs`.
 */
export function UI_Tabs<Key extends string>(props: Props<Key>) {
  return <TabBar {...(props as unknown as Props<string>)} />;
}

class TabBar extends Base_Component<Props<string>> {
  private readonly selected = createRef<HTMLButtonElement>();
  private readonly underline = createRef<HTMLDivElement>();

  override componentDidMount() {
    this.placeUnderline();
    window.addEventListener("resize", this.placeUnderline);
  }

  /**
   * Any update may change a tab's width, so the underline is placed each time. Scrolling waits for
   * a new choice, or a mere change of count would undo what the user scrolled to.
   */
  override componentDidUpdate({ selectedTab }: Props<string>) {
    this.placeUnderline();
    if (selectedTab === this.props.selectedTab) return;
    this.selected.current?.scrollIntoView({ block: "nearest", inline: "nearest" });
  }

  override componentWillUnmount() {
    window.removeEventListener("resize", this.placeUnderline);
  }

  tryRender() {
    return (
      <div className="UI_Tabs">
        <div className="UI_Tabs_tabs" role="tablist">
          {this.props.tabs.map((tab) => this.renderTab(tab))}
        </div>
        <div className="UI_Tabs_underline" ref={this.underline} />
      </div>
    );
  }

  private renderTab({ key, label, itemCount }: Tab<string>) {
    const { selectedTab, onChange } = this.props;
    const isSelected = key === selectedTab;
    return (
      <button
        key={key}
        ref={isSelected ? this.selected : undefined}
        type="button"
        role="tab"
        aria-selected={isSelected}
        className={`UI_Tabs_tab${isSelected ? " UI_Tabs_tab_selected" : ""}`}
        onClick={() => !isSelected && onChange(key)}
      >
        {typeof label === "object" ? label.text : I18N_translateNamed(label)}
        {itemCount ? <quelby-labelled-circle label={String(itemCount)} /> : null}
      </button>
    );
  }

  /**
   * Made once for each instance, so that removing the resize listener finds the same function.
   */
  private placeUnderline = throttle(100, () => {
    const { selected, underline } = this;
    // Without a chosen tab there is nothing to measure. A delayed run may also come after
    // unmounting, when both refs are null.
    if (!selected.current || !underline.current) return;
    underline.current.style.left = `${selected.current.offsetLeft}px`;
    underline.current.style.width = `${selected.current.offsetWidth}px`;
  });
}
