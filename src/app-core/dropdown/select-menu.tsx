/*
 * Shows a frame with the chosen label and a list of options, and tells the caller when another one
 * is picked. The choice travels in a circle: keys or a press lead to choose, that calls onChange,
 * and the caller's new selectedValue comes back through getDerivedStateFromProps, which closes the
 * list and moves the highlight. The state holds only what is open and highlighted, and the choices
 * it was derived from. Keyboard focus stays on the frame while keys move the highlight, which
 * screen readers follow by the id of the option.
 */
import { Component, createRef, type FocusEvent, type KeyboardEvent } from "react";
import { Util_mod } from "../../base/util/texts.ts";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import { OpenLayer } from "../../shared/use-layer.ts";
import { classNames } from "../class-names.ts";
import { afterPress } from "../ui/after-press.ts";
import { AppCore__ui__Spinner } from "../ui/spinner.tsx";
import "./select-menu.css";

/**
 * In milliseconds, counted from the last letter: each further one starts the wait again.
 */
const typingPause = 250;
const named = (name: string, modifier?: string | false) =>
  classNames(`AppCore__ui__SelectMenu${name}`, modifier);

/**
 * Values must differ within one list: they serve as React keys, as parts of element ids and as the
 * identity of an option. They are compared strictly, so 1 and "1" are different.
 */
export type SelectMenuOption<Value extends string | number = string | number> = {
  value: Value;
  label: string;
};

/**
 * The props that decide the highlight. Null and undefined both mean that nothing is chosen.
 */
type Choices<Value extends string | number> = {
  options: readonly SelectMenuOption<Value>[];
  selectedValue?: Value | null;
};

type Props<Value extends string | number> = Choices<Value> & {
  /**
   * Called only with a value other than selectedValue. The frame shows the old label until the
   * caller passes the new value back.
   */
  onChange: (value: Value) => void;
  /**
   * Shown while nothing is chosen, and read out as the name of the frame if there is no label.
   */
  placeholder?: string;
  /** What is chosen here: screen readers say it. */
  label?: string;
  language: string;
  /** Covers the frame while the caller is busy with the choice. */
  showSpinner?: boolean;
};

type State<Value extends string | number> = {
  showOptions: boolean;
  /** The option that the keys move, and that Enter takes. */
  highlighted: SelectMenuOption<Value> | undefined;
  /**
   * What the state was last derived from; new props are compared with it to notice a change.
   */
  shown: Choices<Value>;
};

/**
 * Counts the menus made, so that each has its own element ids: select-menu-1, select-menu-2.
 */
let menus = 0;

/** Picks one of a few options, by pointer or by keys. What is chosen is the caller's to keep. */
export class AppCore__ui__SelectMenu<Value extends string | number> extends Component<
  Props<Value>,
  State<Value>
> {
  override state: State<Value> = {
    showOptions: false,
    highlighted: startOf(this.props),
    shown: this.props,
  };
  private readonly list = createRef<HTMLDivElement>();
  /**
   * Sits on the highlighted option only, and is empty when there is none.
   */
  private readonly highlightedElement = createRef<HTMLDivElement>();
  private readonly id = `select-menu-${++menus}`;
  /**
   * Kept out of the state because nothing on the screen shows it.
   */
  private searchTerm = "";
  private searchTimeout?: ReturnType<typeof setTimeout>;

  /**
   * React calls this before every render, also after the menu's own setState, so it must return
   * null unless the choices changed; otherwise each arrow key would be undone.
   */
  static getDerivedStateFromProps<Value extends string | number>(props: Props<Value>, state: State<Value>) {
    const { shown } = state;
    if (props.selectedValue !== shown.selectedValue) {
      return { shown: props, highlighted: startOf(props), showOptions: false };
    }
    // Callers may build a new array for each render: only the values and their order count. A list
    // that did change keeps its open or closed state, but its highlight starts again.
    if (!haveSameValues(props.options, shown.options)) {
      return { shown: props, highlighted: startOf(props) };
    }
    return null;
  }

  override componentDidUpdate(_: Props<Value>, previous: State<Value>) {
    const { list, highlightedElement } = this;
    // Opening or closing alone must not scroll the list.
    if (previous.highlighted?.value === this.state.highlighted?.value) return;
    if (list.current && highlightedElement.current) {
      // Puts the highlighted option at the top of the view. offsetTop counts from the nearest
      // positioned ancestor, so this fits only while the list is that ancestor.
      list.current.scrollTop = highlightedElement.current.offsetTop;
    }
  }

  override componentWillUnmount() {
    // A search still waiting would otherwise set the state of a menu that is gone.
    clearTimeout(this.searchTimeout);
  }

  override render() {
    const { placeholder, label: name, language, showSpinner } = this.props;
    const { showOptions, highlighted } = this.state;
    const invitation = placeholder ?? I18N_pick(language, { enGB: "Please select an option" });
    const label = chosenOption(this.props)?.label ?? invitation;
    return (
      // biome-ignore lint/a11y/noStaticElementInteractions: it hears what happens at the elements within
      <div className={named("")} onKeyDown={this.onKeyDown} onBlur={this.onFocusOut}>
        {showSpinner && (
          <div className={named("__loading-status")} aria-hidden="true">
            <div className={named("__loading-status-text")}>{label}</div>
            <AppCore__ui__Spinner size={30} />
          </div>
        )}
        {showOptions && <OpenLayer close={this.close} />}
        <quelby-select-box
          className={named("__selectedOption")}
          open={showOptions ? "true" : "false"}
          role="combobox"
          aria-label={name ?? invitation}
          aria-haspopup="listbox"
          aria-expanded={showOptions ? "true" : "false"}
          aria-busy={showSpinner ? "true" : undefined}
          aria-controls={this.id}
          aria-activedescendant={showOptions && highlighted ? this.idOf(highlighted) : undefined}
          tabIndex={0}
          onClick={this.toggle}
        >
          <quelby-ellipsis className={named("__optionLabel")}>{label}</quelby-ellipsis>
        </quelby-select-box>
        <div
          ref={this.list}
          id={this.id}
          className={named("__options", showOptions && named("__options-open"))}
          role="listbox"
          tabIndex={-1}
        >
          {this.props.options.map((option) => this.renderOption(option))}
        </div>
      </div>
    );
  }

  /**
   * Listens for mousedown rather than click: the press moves the focus from the frame to the list,
   * and that closes it before a click could arrive. aria-selected follows the highlight, not the
   * choice.
   */
  private renderOption(option: SelectMenuOption<Value>) {
    const isHighlighted = option.value === this.state.highlighted?.value;
    return (
      // biome-ignore lint/a11y/useFocusableInteractive: the frame keeps the focus and names the option
      <div
        key={option.value}
        ref={isHighlighted ? this.highlightedElement : undefined}
        id={this.idOf(option)}
        className={named("__option", isHighlighted && "isHighlighted")}
        role="option"
        aria-selected={isHighlighted}
        onMouseDown={() => this.choose(option)}
      >
        <quelby-ellipsis className={named("__optionLabel")}>{option.label}</quelby-ellipsis>
      </div>
    );
  }

  /**
   * The frame's aria-activedescendant and the option's id both come from here and must agree.
   */
  private idOf({ value }: SelectMenuOption<Value>) {
    return `${this.id}-${value}`;
  }

  private toggle = () => this.setState(({ showOptions }) => ({ showOptions: !showOptions }));

  private close = () => this.setState({ showOptions: false });

  /**
   * Focus that moves within the menu closes the list at once; this is how a press on the option
   * already chosen closes it. When focus leaves, or goes to no element (relatedTarget is null),
   * closing is left to afterPress.
   */
  private onFocusOut = ({ currentTarget, relatedTarget }: FocusEvent<HTMLDivElement>) => {
    if (currentTarget.contains(relatedTarget)) this.close();
    else afterPress(this.close);
  };

  /**
   * Does not close the list itself: that follows when the caller's new value arrives.
   */
  private choose({ value }: SelectMenuOption<Value>) {
    if (value !== this.props.selectedValue) this.props.onChange(value);
  }

  private onKeyDown = (event: KeyboardEvent) => {
    const { key } = event;
    const { options, selectedValue } = this.props;
    const { showOptions, highlighted } = this.state;
    // Enter takes an option only if the list is open and the highlight differs from the choice. In
    // all other cases it toggles, as the space bar does, so Enter on the chosen option just
    // closes.
    if (key === "Enter" && showOptions && highlighted && highlighted.value !== selectedValue) {
      this.choose(highlighted);
    } else if (key === "Enter" || key === " ") this.toggle();
    else if (key === "ArrowDown") this.move(1);
    else if (key === "ArrowUp") this.move(-1);
    else if (key === "Home") this.setState({ highlighted: options[0] });
    else if (key === "End") this.setState({ highlighted: options.at(-1) });
    else if (/^\w$/.test(key)) this.type(key);
  };

  /**
   * Works on the newest state and props, so quick key presses add up. With three options, one step
   * down from index 2 gives 3 mod 3, index 0, and one up from 0 gives index 2. An empty list has
   * index -1 each time, so the length 0 never reaches Util_mod.
   */
  private move(step: 1 | -1) {
    this.setState(({ highlighted }, { options }) => {
      const at = options.findIndex(({ value }) => value === highlighted?.value);
      const next = at === -1 ? 0 : Util_mod(at + step, options.length);
      return { highlighted: options[next], showOptions: true };
    });
  }

  /** Letters that come quickly are one beginning of a label. */
  private type(character: string) {
    // Opens at the first letter; the highlight waits for the pause. "B" and then "a" within it
    // search once, for "ba". No match leaves nothing highlighted.
    this.setState({ showOptions: true });
    this.searchTerm += character.toLowerCase();
    clearTimeout(this.searchTimeout);
    this.searchTimeout = setTimeout(() => {
      // Copied before the field is emptied, because the function given to setState may run later
      // and would then find an empty term.
      const { searchTerm } = this;
      this.searchTerm = "";
      this.setState((_, { options }) => ({
        highlighted: options.find(({ label }) => label.toLowerCase().startsWith(searchTerm)),
      }));
    }, typingPause);
  }
}

function chosenOption<Value extends string | number>({ options, selectedValue }: Choices<Value>) {
  // Compared with null and undefined by name, since 0 and "" can be values of options.
  if (selectedValue === null || selectedValue === undefined) return undefined;
  const chosen = options.find(({ value }) => value === selectedValue);
  if (!chosen) throw new Error(`No option with value ${selectedValue}`);
  return chosen;
}

/**
 * The highlight to begin with: the chosen option, else the first, or undefined for an empty list.
 * Throws as chosenOption does.
 */
function startOf<Value extends string | number>(choices: Choices<Value>) {
  return chosenOption(choices) ?? choices.options[0];
}

/**
 * The lengths are compared first, so b has an entry at each index. [1, 2] and [2, 1] count as
 * different.
 */
function haveSameValues(a: readonly SelectMenuOption[], b: readonly SelectMenuOption[]) {
  return a.length === b.length && a.every(({ value }, at) => value === b[at]!.value);
}
