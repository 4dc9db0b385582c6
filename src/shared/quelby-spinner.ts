/*
 * Draws one empty div under its own tag, with no attributes or state.
 */
import { html } from "lit-html";
import { DrawnElement } from "./element.ts";

export class Spinner extends DrawnElement {
  static override readonly tagName = "quelby-spinner";

  override html() {
    return html`<div></div>`;
  }
}
