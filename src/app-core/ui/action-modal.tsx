/*
 * Shows a sheet of buttons over a dimming layer and keeps the focus in it while open. The closed
 * sheet stays mounted, pushed below the edge and inert. Whether it is open belongs to the parent:
 * a click on the layer only calls `onClose`, and the focus follows the prop after each update.
 */
import { createRef, type ReactElement } from "react";
import { holdFocus } from "../../shared/held-focus.ts";
import { Base_Component } from "../base-component.tsx";
import "./action-sheet.css";

/**
 * Pixels per button, for hiding the closed sheet: three buttons put its bottom at -246.
 */
const buttonHeight = 82;

type Props = { isOpen: boolean; actionButtons: ReactElement[]; onClose: () => void };

/** A sheet of choices that comes up from the bottom edge. */
export class UI_ActionModal extends Base_Component<Props> {
  private readonly sheet = createRef<HTMLDivElement>();
  /**
   * Set exactly while the focus is held, so it also tells whether that has been done.
   */
  private releaseFocus?: () => void;

  override componentDidMount() {
    this.holdFocusWhileOpen();
  }

  override componentDidUpdate() {
    this.holdFocusWhileOpen();
  }

  /**
   * Covers a sheet that is removed while still open.
   */
  override componentWillUnmount() {
    this.releaseFocus?.();
  }

  tryRender() {
    const { isOpen, actionButtons, onClose } = this.props;
    return (
      <div className="UI_ActionModal">
        {/* biome-ignore lint/a11y/noStaticElementInteractions: the Escape key does the same */}
        {/* biome-ignore lint/a11y/useKeyWithClickEvents: the Escape key does the same */}
        <div
          className={`UI_ActionModal_overlay${isOpen ? "" : " UI_ActionModal_overlay-hidden"}`}
          onClick={onClose}
        />
        <div
          ref={this.sheet}
          className="UI_ActionModal_buttons"
          tabIndex={-1}
          inert={!isOpen}
          style={{ bottom: isOpen ? 0 : -buttonHeight * actionButtons.length }}
        >
          {actionButtons}
        </div>
      </div>
    );
  }

  private holdFocusWhileOpen() {
    const sheet = this.sheet.current;
    // Without the check of `releaseFocus`, every update of an open sheet would move the focus back
    // to its first button.
    if (this.props.isOpen && sheet && !this.releaseFocus) {
      this.releaseFocus = holdFocus(sheet, { close: () => this.props.onClose() });
      sheet.querySelector("button")?.focus({ preventScroll: true });
    } else if (!this.props.isOpen) {
      this.releaseFocus?.();
      this.releaseFocus = undefined;
    }
  }
}
