/*
 * Draws a button that follows the promise of its own action. A click moves the status from "ready"
 * to "spin", and the outcome moves it on to "success", "error" or back to "ready". The status
 * picks label and style, and also whether the button can be pressed.
 */
import type { MouseEvent } from "react";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Base_PureComponent } from "../base-component.tsx";
import { type ButtonStatus, type ButtonStyle, UI_RoundedButton } from "./rounded-button.tsx";

type Props = {
  buttonText: string;
  style?: ButtonStyle;
  disabled?: boolean;
  onClick: (event: MouseEvent<HTMLButtonElement>) => Promise<unknown>;
  showSuccess?: boolean;
  loadingText?: string;
  successText?: string;
  errorText?: string;
};

/** Runs an asynchronous action and tells in its own label how it goes. */
export class UI_AsyncRoundedButton extends Base_PureComponent<Props, { status: ButtonStatus }> {
  override state = { status: "ready" as ButtonStatus };

  tryRender() {
    const { disabled = false } = this.props;
    const { status } = this.state;
    // `disabled` from outside overrides the style but not the text. After an error the button
    // stays enabled, so another press tries again; after a success it does not.
    const look = this.look(status);
    return (
      <UI_RoundedButton
        buttonText={look.text}
        style={disabled ? "disabled" : look.style}
        status={status}
        disabled={disabled || status === "spin" || status === "success"}
        onClick={this.run}
      />
    );
  }

  /**
   * An empty text counts as missing and gives way to the default.
   */
  private look(status: ButtonStatus): { text: string; style?: ButtonStyle } {
    const { buttonText, style, loadingText, successText, errorText } = this.props;
    switch (status) {
      case "ready":
        return { text: buttonText, style };
      case "spin":
        return { text: loadingText || I18N_pickCurrent({ enGB: "Working on it" }), style: "disabled" };
      case "success":
        return { text: successText || I18N_pickCurrent({ enGB: "Success!" }), style: "green" };
      case "error":
        return { text: errorText || I18N_pickCurrent({ enGB: "Something went wrong" }), style: "warning" };
    }
  }

  private run = async (event: MouseEvent<HTMLButtonElement>) => {
    event.preventDefault();
    this.setState({ status: "spin" });
    try {
      await this.props.onClick(event);
      // Only an explicit false skips the success state; leaving `showSuccess` out shows it.
      this.setState({ status: this.props.showSuccess === false ? "ready" : "success" });
    } catch {
      // The rejection ends here, so the caller's promise is the place to learn its cause.
      this.setState({ status: "error" });
    }
  };
}
