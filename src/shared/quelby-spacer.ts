/*
 * Draws an empty box whose width and height in pixels come from two attributes, so that it holds
 * space between its neighbours.
 */
import { html } from "lit-html";
import { DrawnElement } from "./element.ts";
import { Shared_nonNegativeIntegerSchema } from "./schemas.ts";

export class Spacer extends DrawnElement {
  static override readonly tagName = "quelby-spacer";
  static readonly observedAttributes = ["horizontal-spacing", "vertical-spacing"];
  #horizontalSpacing = 0;
  #verticalSpacing = 0;

  protected override store(name: string, text: string | null): void {
    // An absent attribute counts as 0; text such as "1.5" makes the schema throw before either
    // field changes.
    const pixels = Shared_nonNegativeIntegerSchema(text) ?? 0;
    if (name === "horizontal-spacing") this.#horizontalSpacing = pixels;
    else this.#verticalSpacing = pixels;
  }

  override html() {
    return html`<div style="width: ${this.#horizontalSpacing}px; height: ${this.#verticalSpacing}px"></div>`;
  }
}
