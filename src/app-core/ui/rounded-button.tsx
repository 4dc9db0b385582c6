/*
 * Draws a text button whose look comes from style and whose status adds a spinner, a tick or a
 * warning icon before the text. Clicks pass through the class's own handler, which decides whether
 * the caller hears of them.
 */
import type { MouseEvent } from "react";
import { Base_PureComponent } from "../base-component.tsx";
import { AppCore__ui__WarningIcon } from "./icons.tsx";
import { AppCore__ui__Spinner } from "./spinner.tsx";
import "./buttons.css";

export type ButtonStyle = "neutral" | "primary" | "warning" | "green" | "disabled";
export type ButtonStatus = "ready" | "spin" | "success" | "error";

type Props = {
  buttonText: string;
  style?: ButtonStyle;
  /**
   * Changes the icon, and "spin" also marks the button as busy. It doesn't hold back clicks: only
   * disabled does.
   */
  status?: ButtonStatus;
  /** Clicks do nothing. The look is the caller's: pass the style "disabled" too. */
  disabled?: boolean;
  onClick?: (event: MouseEvent<HTMLButtonElement>) => void;
};

export class UI_RoundedButton extends Base_PureComponent<Props> {
  tryRender() {
    const { buttonText, style, status = "ready", disabled = false } = this.props;
    return (
      <button
        type="button"
        className={`UI_RoundedButton_root clickable UI_RoundedButton_${style}`}
        aria-disabled={disabled}
        aria-busy={status === "spin"}
        onClick={this.onClick}
      >
        {status === "spin" && <AppCore__ui__Spinner />}
        {status === "success" && <SuccessIcon />}
        {status === "error" && <AppCore__ui__WarningIcon className="UI_RoundedButton_error" />}
        <span>{` ${buttonText} `}</span>
      </button>
    );
  }

  /**
   * An arrow function in a field keeps its this when React calls it, and stays the same function
   * at each render.
   */
  private onClick = (event: MouseEvent<HTMLButtonElement>) => {
    event.preventDefault();
    // aria-disabled only announces the state, and the browser still sends the click, so it has to
    // be stopped here.
    if (!this.props.disabled) this.props.onClick?.(event);
  };
}

function SuccessIcon() {
  return (
    <svg
      className="UI_RoundedButton_success"
      width="20"
      height="20"
      viewBox="0 0 20 20"
      fill="currentColor"
      aria-hidden="true"
    >
      <path
        fillRule="evenodd"
        d="M10 0a10 10 0 1 0 0 20 10 10 0 0 0 0-20zm0 2a8 8 0 1 1 0 16 8 8 0 0 1 0-16zm-1.2 12.2-3.7-3.7 1.4-1.4 2.3 2.3 4.7-4.7 1.4 1.4z"
      />
    </svg>
  );
}
