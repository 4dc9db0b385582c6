import { html } from "lit-html";
import { DrawnElement } from "./element.ts";
import { holdFocus } from "./held-focus.ts";

/** Slides up over the page. A press beside it, or Escape, asks the host to close it. */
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
    super.draw();
    if (!this.#isOpen) this.#letFocusGo();
    else if (this.isConnected) this.#releaseFocus ??= holdFocus(this.shadowRoot!.querySelector(".sheet")!);
  }

  override html() {
    const state = this.#isOpen ? "open" : "";
    const close = () => this.dispatchEvent(new CustomEvent("onClose"));
    const pressKey = (event: KeyboardEvent) => {
      if (event.key !== "Escape" || event.defaultPrevented) return;
      event.preventDefault(); // what lies below stays
      close();
    };
    return html`
      <div class="backdrop ${state}" @click=${close}></div>
      <div
        class="sheet ${state}"
        role="dialog"
        aria-modal="true"
        tabindex="-1"
        ?inert=${!this.#isOpen}
        @keydown=${pressKey}
      >
        <slot></slot>
      </div>
    `;
  }

  #letFocusGo(): void {
    this.#releaseFocus?.();
    this.#releaseFocus = null;
  }
}
