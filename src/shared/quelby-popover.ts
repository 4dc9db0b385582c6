import { html } from "lit-html";
import { DrawnElement } from "./element.ts";

/** A floating box that takes no room. With `above` it opens over its place, else under it. */
export class Popover extends DrawnElement {
  static override readonly tagName = "quelby-popover";

  override html() {
    return html`<div><slot><p>No content</p></slot></div>`;
  }
}
