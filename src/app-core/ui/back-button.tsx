/*
 * Draws an arrow button that calls the screen's own handler, or the router's step back if there is
 * none. The drawing is hidden from assistive technology, so the label names the button.
 */
import type { MouseEvent } from "react";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Rout_back } from "../../router/navigate.ts";
import { Base_Component } from "../base-component.tsx";
import { IconButton } from "../controls/icon-button.tsx";

type Props = { onBack?: (event: MouseEvent<HTMLButtonElement>) => void; id?: string };

/** Goes a step back, unless the screen sees to that itself. */
export class UI_BackButton extends Base_Component<Props> {
  tryRender() {
    return (
      <IconButton
        id={this.props.id}
        label={I18N_pickCurrent({ enGB: "Back" })}
        style={{ color: "var(--grey1)", fill: "var(--grey1)" }}
        onClick={this.onClick}
      >
        <svg width="24" height="24" viewBox="0 0 24 24" aria-hidden="true">
          <path d="M20 11H7.8l5.6-5.6L12 4l-8 8 8 8 1.4-1.4L7.8 13H20z" />
        </svg>
      </IconButton>
    );
  }

  /**
   * An arrow function, so `this` still holds when the button calls it.
   */
  private onClick = (event: MouseEvent<HTMLButtonElement>) => {
    event.preventDefault();
    // A given `onBack` replaces the navigation entirely and must leave the screen itself if that
    // is wanted.
    if (this.props.onBack) this.props.onBack(event);
    else Rout_back();
  };
}
