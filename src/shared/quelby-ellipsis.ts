import { html } from "lit-html";
import { DrawnElement } from "./element.ts";

/** Its content on one line, cut where it overflows. */
export class Ellipsis extends DrawnElement {
  static override readonly tagName = "quelby-ellipsis";

  override html() {
    return html`<slot></slot>`;
  }
}
