/*
 * Draws an inline lightning bolt whose stroke is currentColor, so it follows the surrounding text
 * colour, while aria-hidden keeps it from screen readers.
 */
import { html } from "lit-html";
import { DrawnElement } from "./element.ts";

export class IconLightning extends DrawnElement {
  static override readonly tagName = "quelby-icon-lightning";
  static override readonly sheet = "linked";

  override html() {
    return html`
      <svg width="26" height="26" viewBox="0 0 26 26" fill="none" stroke="currentColor" stroke-width="1.8" stroke-linejoin="round" aria-hidden="true">
        <path d="M14.5 2.5L5 15h7.5L11.5 23.5 21 11h-7.5z" />
      </svg>
    `;
  }
}
