import { createRef, type ReactElement } from "react";
import { Base_Component } from "../base-component.tsx";
import "../../css/notices.css";

const buttonHeight = 82;

type Props = { isOpen: boolean; actionButtons: ReactElement[]; onClose: () => void };

/** A sheet of choices that comes up from the bottom edge. */
export class UI_ActionModal extends Base_Component<Props> {
  private readonly sheet = createRef<HTMLDivElement>();
  private focusedBefore: Element | null = null;

  override componentDidMount() {
    document.addEventListener("keydown", this.closeOnEscape);
  }

  override componentDidUpdate(previous: Props) {
    if (previous.isOpen === this.props.isOpen) return;
    if (this.props.isOpen) {
      this.focusedBefore = document.activeElement;
      this.sheet.current?.querySelector("button")?.focus({ preventScroll: true });
    } else if (this.focusedBefore instanceof HTMLElement) {
      this.focusedBefore.focus({ preventScroll: true });
    }
  }

  override componentWillUnmount() {
    document.removeEventListener("keydown", this.closeOnEscape);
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
          inert={!isOpen}
          style={{ bottom: isOpen ? 0 : -buttonHeight * actionButtons.length }}
        >
          {actionButtons}
        </div>
      </div>
    );
  }

  private closeOnEscape = ({ key }: KeyboardEvent) => {
    if (key === "Escape" && this.props.isOpen) this.props.onClose();
  };
}
