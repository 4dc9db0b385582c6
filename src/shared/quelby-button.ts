/*
 * Draws a native button whose look comes from class names: store keeps the attribute texts as they
 * are, and html joins them with the disabled flag.
 */
import { html } from "lit-html";
import { DrawnElement } from "./element.ts";

/** `disabled` changes the look alone: the host leaves out its click handler. */
export class Button extends DrawnElement {
  static override readonly tagName = "quelby-button";
  static readonly observedAttributes = ["size", "type", "disabled"];
  #size: string | null = "default";
  #type: string | null = "primary";
  #isDisabled = false;

  protected override store(name: string, text: string | null): void {
    if (name === "size") this.#size = text;
    else if (name === "type") this.#type = text;
    else this.#isDisabled = text === "true";
  }

  override html() {
    // Null, empty and false parts drop out: size "small", type null and disabled give "small
    // disabled".
    const classes = [this.#size, this.#type, this.#isDisabled && "disabled"].filter(Boolean).join(" ");
    return html`
      <button type="button" class=${classes} aria-disabled=${this.#isDisabled}>
        <slot name="icon"></slot>
        <slot></slot>
      </button>
    `;
  }
}
