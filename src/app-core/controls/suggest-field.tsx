import { type KeyboardEvent, useId, useState } from "react";
import { useLayer } from "../../shared/use-layer.ts";
import { classNames } from "../class-names.ts";
import "./controls.css";

type Props = {
  /** What a screen reader calls it. */
  label: string;
  name?: string;
  value: string;
  onChange: (text: string) => void;
  /** What people may mean, best first. */
  suggestions: readonly string[];
  onPick: (suggestion: string, index: number) => void;
  /** Called when people press Enter with no suggestion marked, and whenever they leave the field. */
  onConfirm: () => void;
  className?: string;
};

/** A text field that offers what the text may become. Any other text is the caller's to take or to drop. */
export function SuggestField(props: Props) {
  const { label, name, value, onChange, suggestions, onPick, onConfirm, className } = props;
  const listId = useId();
  const [isOpen, setIsOpen] = useState(false);
  const [marked, setMarked] = useState(-1);
  const isShown = isOpen && suggestions.length > 0;
  useLayer(isShown, () => setIsOpen(false));
  const idOf = (index: number) => `${listId}-${index}`;

  function open(nextMarked = -1) {
    setIsOpen(true);
    setMarked(nextMarked);
  }

  function pick(index: number) {
    setIsOpen(false);
    onPick(suggestions[index]!, index);
  }

  function onKeyDown(event: KeyboardEvent) {
    const { length } = suggestions;
    if (event.key === "ArrowDown") open(isShown ? (marked + 1) % length : 0);
    else if (event.key === "ArrowUp") open(marked > 0 ? marked - 1 : length - 1);
    else if (event.key === "Enter" && isShown && marked >= 0) pick(marked);
    else if (event.key === "Enter") {
      setIsOpen(false);
      onConfirm();
    } else return;
    event.preventDefault();
  }

  return (
    <div className={classNames("TextField SuggestField fullWidth", className)}>
      <input
        type="text"
        role="combobox"
        autoComplete="off"
        aria-label={label}
        aria-autocomplete="list"
        aria-expanded={isShown}
        aria-controls={listId}
        aria-activedescendant={isShown && marked >= 0 ? idOf(marked) : undefined}
        name={name}
        value={value}
        onChange={(event) => {
          onChange(event.target.value);
          open();
        }}
        onFocus={() => open()}
        onClick={() => {
          if (!isOpen) open(); // after a pick the field still has the focus
        }}
        onKeyDown={onKeyDown}
        onBlur={() => {
          setIsOpen(false);
          onConfirm();
        }}
      />
      <div id={listId} className="SuggestField_list" role="listbox" aria-label={label} hidden={!isShown}>
        {isShown &&
          suggestions.map((suggestion, index) => (
            // biome-ignore lint/a11y/useFocusableInteractive: the field keeps the focus and names the option
            // biome-ignore lint/a11y/useKeyWithClickEvents: the field has the keys
            <div
              // biome-ignore lint/suspicious/noArrayIndexKey: two of them may read the same
              key={index}
              id={idOf(index)}
              ref={index === marked ? scrollToIt : undefined}
              className={classNames("SuggestField_option", index === marked && "marked")}
              role="option"
              aria-selected={index === marked}
              onMouseDown={(event) => event.preventDefault()} // the field keeps the focus
              onClick={() => pick(index)}
            >
              {suggestion}
            </div>
          ))}
      </div>
    </div>
  );
}

const scrollToIt = (option: HTMLElement | null) => option?.scrollIntoView({ block: "nearest" });
