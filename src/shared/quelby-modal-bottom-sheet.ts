import { html } from "lit-html";
import { DrawnElement } from "./element.ts";

/** Slides up over the page. A press beside it asks the host to close it. */
export class ModalBottomSheet extends DrawnElement {
  static override readonly tagName = "quelby-modal-bottom-sheet";
  static readonly observedAttributes = ["open"];
  override readonly events = ["onClose"];
  #isOpen = false;

  protected override store(_name: string, text: string | null): void {
    this.#isOpen = text === "true";
  }

  override html() {
    const state = this.#isOpen ? "open" : "";
    const close = () => this.dispatchEvent(new CustomEvent("onClose"));
    return html`
      <div class="backdrop ${state}" @click=${close}></div>
      <div class="sheet ${state}" ?inert=${!this.#isOpen}><slot></slot></div>
    `;
  }
}
