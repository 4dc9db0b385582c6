/*
 * Draws a search field with a magnifier, a cross to clear it and room for one more node on the
 * right. Typing and the cross report through the same onChange, the cross with an empty string,
 * and the text changes once the caller passes the new searchTerm back.
 */
import { type ReactNode, useRef } from "react";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { classNames } from "../class-names.ts";
import { AppCore_tryRender, type GuardDeps } from "../error/try-render.tsx";
import { AppCore__ui__SearchIcon } from "./icons.tsx";
import "../../css/icons.css";
import "./search-box.css";

type Props = {
  deps: GuardDeps;
  /** What the box shows: it keeps no text of its own. */
  searchTerm: string;
  onChange: (searchTerm: string) => void;
  placeholder?: string;
  /** A further style class, such as "outlined". */
  varient?: string;
  rightNode?: ReactNode;
};

export function AppCore__ui__SearchBox(props: Props) {
  const { deps, searchTerm, onChange, placeholder, varient, rightNode } = props;
  const input = useRef<HTMLInputElement>(null);
  const clear = () => {
    // The cross stays in the document when the box is empty and merely lacks the class "show", so
    // a click can still arrive with nothing to clear.
    if (!searchTerm) return;
    onChange("");
    input.current?.focus(); // the button goes away under the focus
  };
  // Adds the further class to the box, the magnifier and the input; the cross builds its class
  // without it.
  const named = (name: string) => classNames(`AppCore__ui__SearchBox${name}`, varient);
  return AppCore_tryRender(deps, () => (
    <div className={named("")}>
      <div className={named("__magnifier")}>
        <AppCore__ui__SearchIcon size={22} />
      </div>
      <input
        ref={input}
        type="text"
        enterKeyHint="search"
        autoComplete="off"
        className={named("__input")}
        aria-label={placeholder || I18N_pickCurrent({ enGB: "Search" })}
        placeholder={placeholder}
        value={searchTerm}
        onChange={(event) => onChange(event.target.value)}
      />
      <button
        type="button"
        className={`AppCore__ui__SearchBox__cross${searchTerm ? " show" : ""}`}
        aria-label={I18N_pickCurrent({ enGB: "Clear" })}
        onClick={clear}
      >
        <span className="icon icon-cross" />
      </button>
      {rightNode}
    </div>
  ));
}
