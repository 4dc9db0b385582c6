/*
 * Shows the choice in a frame that, once opened, turns into a search box with a list below. The
 * list is a tree for browsing or, once something is typed, the options found, and it grows by
 * chunks as it is scrolled. State covers only what is open, typed and drawn; a pick or the cross
 * just calls `onChange`, and the new choice returns as a prop. The list opens through `toggle`,
 * and closes through it, a pick, the open layer or the loss of focus.
 */
import {
  Component,
  createRef,
  type FocusEvent,
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  type RefObject,
  useLayoutEffect,
} from "react";
import { Util_toggleInSet } from "../../base/util/collections.ts";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import { OpenLayer } from "../../shared/use-layer.ts";
import { classNames } from "../class-names.ts";
import { afterPress } from "../ui/after-press.ts";
import { AppCore__ui__ClearIcon } from "../ui/icons.tsx";
import {
  type DropdownOption,
  type DropdownTreeNode,
  firstTreeRows,
  searchOptions,
} from "./dropdown-options.ts";
import { OptionRow, OptionTree } from "./dropdown-rows.tsx";
import "./dropdown.css";

/**
 * Rows drawn per chunk, open and closed categories included: two chunks draw at most 200.
 */
const chunkSize = 100;
const named = (name: string, ...modifiers: (string | false | undefined)[]) =>
  classNames(`AppCore__ui__SearchableDropdown${name}`, ...modifiers);
/**
 * Custom elements get these attributes as the words "true" and "false"; any value is judged by its
 * truthiness.
 */
const flag = (value: unknown) => (value ? "true" : "false");

type Props<Id extends string | number> = {
  options: readonly DropdownOption<Id>[];
  selectedValue?: Id | null;
  /** Gets null when the choice is taken back. */
  onChange: (id: Id | null) => void;
  language: string;
  placeholder?: ReactNode;
  /** Shown for browsing while nothing is searched. */
  searchTree?: readonly DropdownTreeNode<Id>[];
  /** Options that are not on offer at the moment. */
  hiddenIds?: readonly Id[];
  disabled?: boolean;
  /** The open list lies over what follows, instead of pushing it down. */
  overlay?: boolean;
  hasErrors?: boolean;
};

type State = {
  showSearch: boolean;
  displayedChunks: number;
  searchTerm: string;
  expandedCategories: ReadonlySet<string | number>;
};

/**
 * Leaves out the expanded categories, so they stay open when the list is closed and opened again.
 */
const fromTheStart = { displayedChunks: 1, searchTerm: "" };

/** Picks one of many options. What is chosen is the caller's to keep. */
export class AppCore__ui__SearchableDropdown<Id extends string | number> extends Component<Props<Id>, State> {
  override state: State = { showSearch: false, expandedCategories: new Set(), ...fromTheStart };
  private readonly list = createRef<HTMLDivElement>();
  private readonly searchBox = createRef<HTMLInputElement>();
  /** Takes the focus while the list is closed. */
  private readonly choice = createRef<HTMLElement>();

  override componentDidUpdate(_: Props<Id>, previous: State) {
    // The search box exists only after the render that opens the list, so `toggle` cannot focus
    // it. The comparison with the previous state keeps later updates from pulling the focus back
    // from the rows.
    if (this.state.showSearch && !previous.showSearch) this.searchBox.current?.focus();
  }

  override render() {
    const { overlay, hasErrors } = this.props;
    const { showSearch } = this.state;
    const chosen = this.chosenOption();
    const isDisabled = this.isDisabled();
    // The wrapper of the list has `tabIndex` -1 so that a press between the rows keeps the focus
    // inside; otherwise `onFocusOut` would close the list.
    return (
      // biome-ignore lint/a11y/noStaticElementInteractions: it hears what happens at the elements within
      <div
        className={named("", overlay && "overlay", isDisabled && "disabled")}
        onKeyDown={this.onKeyDown}
        onBlur={this.onFocusOut}
      >
        {showSearch && <OpenLayer close={this.close} />}
        <quelby-select-box
          className={named("__selectedLabel")}
          open={flag(showSearch)}
          disabled={flag(isDisabled)}
          invalid={flag(hasErrors)}
          hide-chevron={flag(!showSearch && chosen)}
          onClick={this.toggle}
        >
          {showSearch ? this.renderSearchBox() : this.renderChoice(chosen)}
        </quelby-select-box>
        <div
          className={named("__searchableOptions", showSearch && "open", overlay && "overlay")}
          tabIndex={-1}
        >
          <div className={named("__options")} ref={this.list} onScrollCapture={this.onScroll}>
            {showSearch && this.renderOptions()}
          </div>
          {showSearch && <KeepInSight element={this.list} />}
        </div>
      </div>
    );
  }

  private renderChoice(chosen: DropdownOption<Id> | undefined) {
    const { language, placeholder } = this.props;
    const invitation = placeholder ?? I18N_pick(language, { enGB: "Search here or select an option" });
    // The label acts as the button for keyboard and screen reader but has no handler of its own:
    // clicks rise to the frame, and keys to the outermost element.
    return (
      <>
        {chosen?.leftNode && <div className={named("__leftNode")}>{chosen.leftNode}</div>}
        <quelby-ellipsis
          className={named("__optionLabel")}
          ref={this.choice}
          role="button"
          aria-expanded="false"
          aria-disabled={flag(this.isDisabled())}
          tabIndex={this.isDisabled() ? -1 : 0}
        >
          {chosen ? chosen.label : <span className={named("__placeholder")}>{invitation}</span>}
        </quelby-ellipsis>
        {chosen && !this.isDisabled() && (
          <button
            type="button"
            className={named("__clear")}
            aria-label={I18N_pick(language, { enGB: "Clear" })}
            onClick={this.clear}
          >
            <AppCore__ui__ClearIcon />
          </button>
        )}
      </>
    );
  }

  private renderSearchBox() {
    const label = I18N_pick(this.props.language, { enGB: "Search" });
    // Its clicks are stopped because the frame around it would take them as a wish to close. Tab
    // skips the box, as opening the list focuses it.
    return (
      <input
        ref={this.searchBox}
        type="text"
        className={named("__searchBox")}
        aria-label={label}
        placeholder={label}
        autoComplete="off"
        tabIndex={-1}
        value={this.state.searchTerm}
        onChange={(event) => this.search(event.target.value)}
        onClick={(event) => event.stopPropagation()}
      />
    );
  }

  private renderOptions() {
    const { options, searchTree, hiddenIds, language, overlay } = this.props;
    const hidden = new Set(hiddenIds);
    const { searchTerm, displayedChunks, expandedCategories } = this.state;
    const most = chunkSize * displayedChunks;
    const rows =
      searchTree && searchTerm === "" ? firstTreeRows(searchTree, expandedCategories, most, hidden) : [];
    // There are no tree rows during a search, without a tree, or when the tree has nothing on
    // offer. The plain list steps in for all three.
    if (rows.length > 0) {
      return (
        <OptionTree
          isTopLevel
          rows={rows}
          onToggle={this.toggleCategory}
          renderOption={(option) => this.renderRow(option)}
        />
      );
    }
    const found = searchOptions(options, searchTerm).filter(({ id }) => !hidden.has(id));
    if (found.length === 0) {
      return (
        <div className={named("__noOptions", overlay && "overlay")}>
          {I18N_pick(language, { enGB: "No results found" })}
        </div>
      );
    }
    return found.slice(0, most).map((option) => this.renderRow(option));
  }

  private renderRow(option: DropdownOption<Id>) {
    const isSelected = option.id === this.props.selectedValue;
    // The key is needed here because both the plain list and the tree put this element into an
    // array.
    return <OptionRow key={option.id} {...{ option, isSelected }} onPick={() => this.pick(option.id)} />;
  }

  private isDisabled() {
    const { disabled, options, hiddenIds = [] } = this.props;
    if (disabled || options.length === 0) return true;
    // With unique ids, more options than hidden ids means that at least one is on offer, so the
    // lengths settle most of it: 500 options with 3 hidden need no search.
    return options.length <= hiddenIds.length && options.every(({ id }) => hiddenIds.includes(id));
  }

  private chosenOption() {
    const { options, selectedValue } = this.props;
    // Compared with null and undefined one by one, because 0 and "" can be ids.
    if (selectedValue === null || selectedValue === undefined) return undefined;
    // Looks through hidden options too, so a choice that is no longer on offer can still be shown.
    const chosen = options.find(({ id }) => id === selectedValue);
    if (!chosen) throw new Error("Could not find selected value for dropdown");
    return chosen;
  }

  private toggle = () => {
    if (this.isDisabled()) return;
    // Done before the state changes, as an element that is not displayed cannot be scrolled.
    if (this.state.showSearch) this.scrollToTop();
    this.setState(({ showSearch }) => ({ showSearch: !showSearch, ...fromTheStart }));
  };

  private clear = (event: MouseEvent) => {
    // The cross lies within the frame, whose click handler would open the list.
    event.stopPropagation();
    this.props.onChange(null);
  };

  private pick(id: Id) {
    this.scrollToTop();
    // The label that takes the focus is drawn only while the list is closed, so focusing waits for
    // the new state to be rendered.
    this.setState({ showSearch: false, ...fromTheStart }, this.focusChoice);
    this.props.onChange(id === this.props.selectedValue ? null : id);
  }

  private search(searchTerm: string) {
    // A new term brings other rows, which are to be read from the first one on.
    this.scrollToTop();
    this.setState({ searchTerm, displayedChunks: 1 });
  }

  private toggleCategory = (categoryId: string | number, category: HTMLElement) => {
    // The scrolling is in the callback because the category has its new height only after the
    // render.
    this.setState(
      ({ expandedCategories }) => ({ expandedCategories: Util_toggleInSet(expandedCategories, categoryId) }),
      () => category.scrollIntoView({ block: "nearest" }), // what has opened may lie below the list's edge
    );
  };

  private scrollToTop() {
    if (this.list.current) this.list.current.scrollTop = 0;
  }

  /** Adds rows when the end is reached. On scaled displays the position is a fraction that may stay just before it. */
  private onScroll = () => {
    const list = this.list.current!;
    if (!this.state.showSearch || list.scrollHeight - list.clientHeight - list.scrollTop > 2) return;
    const rows = list.querySelectorAll("button").length;
    // Fewer rows than the chunks allow means that all are drawn, and null leaves the state alone.
    // This also absorbs a second scroll event before the render: with 100 rows counted and two
    // chunks already asked for, 100 is below 200, so no third is added.
    this.setState(({ displayedChunks }) =>
      rows < chunkSize * displayedChunks ? null : { displayedChunks: displayedChunks + 1 },
    );
  };

  private onKeyDown = (event: KeyboardEvent) => {
    // Only keys on the closed frame's label count, so spaces typed in the search box, and Enter on
    // a row or the cross, keep their usual effect.
    if (event.target === this.choice.current && (event.key === "Enter" || event.key === " ")) {
      // Keeps the space key from scrolling the page.
      event.preventDefault();
      this.toggle();
    }
  };

  /**
   * The search term may stay behind, since `toggle` resets it at the next opening.
   */
  private close = () => this.setState({ showSearch: false }, this.focusChoice);

  private focusChoice = () => this.choice.current?.focus({ preventScroll: true });

  private onFocusOut = (event: FocusEvent<HTMLDivElement>) => {
    // React passes on the blur of every element inside, so moves from the search box to a row end
    // here. When nothing takes the focus, `relatedTarget` is null, which is not contained, and the
    // list closes.
    if (event.currentTarget.contains(event.relatedTarget)) return;
    // The focus is not fetched back to the label, because it has gone elsewhere.
    if (this.state.showSearch) afterPress(() => this.setState({ showSearch: false }));
  };
}

/** Scrolls the open list into view, also when the keyboard comes up. */
function KeepInSight({ element }: { element: RefObject<HTMLElement | null> }): null {
  // Runs once as the list opens, then at each resize of the visible area until the list closes and
  // the listener is removed.
  useLayoutEffect(() => {
    const show = () => element.current?.scrollIntoView({ block: "nearest" });
    show();
    visualViewport?.addEventListener("resize", show);
    return () => visualViewport?.removeEventListener("resize", show);
  }, [element]);
  return null;
}
