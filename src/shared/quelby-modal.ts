import { html, nothing } from "lit-html";
import { DrawnElement } from "./element.ts";
import { holdFocus } from "./held-focus.ts";
import { Shared_nonNegativeIntegerSchema } from "./schemas.ts";

/** A backdrop over the whole window, with its content in the middle. */
export class Modal extends DrawnElement {
  static override readonly tagName = "quelby-modal";
  static readonly observedAttributes = ["z-index"];
  /** Called by Escape and the device's Back. Without it, Back leaves the page. */
  close?: () => void;
  #zIndex: number | null = 2;
  #releaseFocus = () => {};

  override connectedCallback(): void {
    super.connectedCallback();
    this.#releaseFocus = holdFocus(this.shadowRoot!.querySelector("div")!, this);
  }

  disconnectedCallback(): void {
    this.#releaseFocus();
  }

  protected override store(_name: string, text: string | null): void {
    this.#zIndex = Shared_nonNegativeIntegerSchema(text);
  }

  override html() {
    const style = this.#zIndex === null ? nothing : `z-index: ${this.#zIndex}`;
    return html`
      <div role="dialog" aria-modal="true" aria-label=${this.#name() ?? nothing} tabindex="-1" style=${style}>
        <slot @slotchange=${() => this.draw()}></slot>
      </div>
    `;
  }

  /** The heading's text names the dialog: `aria-labelledby` cannot refer to a heading outside this shadow root. */
  #name(): string | null | undefined {
    const card = this.querySelector("[heading]");
    return card ? card.getAttribute("heading") : this.querySelector("h1, h2, [role=heading]")?.textContent;
  }
}
