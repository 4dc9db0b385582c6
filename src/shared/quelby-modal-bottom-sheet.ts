/*
 * Shows slotted content in a dialog that follows the `open` attribute. Each draw also brings the
 * focus hold in line with that state: taken once when open and connected, given back when closed
 * or removed. Closing is left to the host, which hears `onClose` and changes `open`.
 */
import { html } from "lit-html";
import { DrawnElement } from "./element.ts";
import { holdFocus } from "./held-focus.ts";

/** Slides up over the page. A press beside it, Escape or the device's Back asks the host to close it. */
export class ModalBottomSheet extends DrawnElement {
  static override readonly tagName = "quelby-modal-bottom-sheet";
  static readonly observedAttributes = ["open"];
  override readonly events = ["onClose"];
  #isOpen = false;
  #releaseFocus: (() => void) | null = null;

  disconnectedCallback(): void {
    this.#letFocusGo();
  }

  protected override store(_name: string, text: string | null): void {
    this.#isOpen = text === "true";
  }

  override draw(): void {
    // The sheet must be drawn first: holdFocus needs the element, and an inert one cannot take
    // focus.
    super.draw();
    if (!this.#isOpen) this.#letFocusGo();
    else if (this.isConnected) {
      // Redraws while open keep the existing hold, so there is one release to call.
      this.#releaseFocus ??= holdFocus(this.shadowRoot!.querySelector(".sheet")!, { close: this.#close });
    }
  }

  override html() {
    const state = this.#isOpen ? "open" : "";
    return html`
      <div class="backdrop ${state}" @click=${this.#close}></div>
      <div
        class="sheet ${state}"
        role="dialog"
        aria-modal="true"
        tabindex="-1"
        ?inert=${!this.#isOpen}
      >
        <slot></slot>
      </div>
    `;
  }

  /**
   * An arrow field keeps `this` when lit and holdFocus call it. The event does not bubble.
   */
  readonly #close = () => void this.dispatchEvent(new CustomEvent("onClose"));

  #letFocusGo(): void {
    this.#releaseFocus?.();
    this.#releaseFocus = null;
  }
}
