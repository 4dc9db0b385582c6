/*
 * Draws a native button around slotted content, with a class for the colour and one for the
 * disabled look. Both attributes pass through schemas in store.
 */
import { html } from "lit-html";
import { DrawnElement } from "./element.ts";
import { Shared_booleanSchema, Shared_buttonColorSchema } from "./schemas.ts";

/** The wide pill of cards and dialogs. `disabled` changes the look alone, as for `quelby-button`. */
export class PopupButton extends DrawnElement {
  static override readonly tagName = "quelby-popup-button";
  static readonly observedAttributes = ["color", "disabled"];
  /**
   * Applies until `color` is first stored. If the schema then gives null, html drops the colour
   * class instead of writing "null".
   */
  #color: string | null = "purple";
  #isDisabled = false;

  protected override store(name: string, text: string | null): void {
    if (name === "color") this.#color = Shared_buttonColorSchema(text);
    else this.#isDisabled = Shared_booleanSchema(text) ?? false;
  }

  override html() {
    const classes = [this.#color, this.#isDisabled && "disabled"].filter(Boolean).join(" ");
    return html`
      <button type="button" class=${classes} aria-disabled=${this.#isDisabled}><slot></slot></button>
    `;
  }
}
