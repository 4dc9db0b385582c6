/*
 * Draws the label as SVG text in a fixed 100 by 100 view box, so the font size is relative to the
 * disc and not to the page.
 */
import { html } from "lit-html";
import { DrawnElement } from "./element.ts";

/** A disc with a short label, which shrinks as the label grows. */
export class LabelledCircle extends DrawnElement {
  static override readonly tagName = "quelby-labelled-circle";
  static override readonly place = "children";
  static readonly observedAttributes = ["label"];
  #label = "";

  protected override store(_name: string, text: string | null): void {
    this.#label = text ?? "";
  }

  override html() {
    return html`
      <svg viewBox="0 0 100 100">
        <text x="50" y="53" text-anchor="middle" dominant-baseline="middle" font-size="${fontSize(this.#label)}px">
          ${this.#label}
        </text>
      </svg>
    `;
  }
}

function fontSize(label: string): number {
  // One character gives 50, two give 42 and three 35.6; longer labels approach 10 but never reach
  // it.
  return 10 + 40 * 0.8 ** (label.length - 1);
}
