/*
 * Draws a framed picture and up to two lines of text from four attributes, which store keeps as
 * they come, apart from `compact`, where presence alone counts.
 */
import { html, nothing } from "lit-html";
import { Shared_assetBase } from "../base/util/elements.ts";
import { DrawnElement } from "./element.ts";

/** A picture beside a title and a detail line. Being compact leaves out the title. */
export class ReportTile extends DrawnElement {
  static override readonly tagName = "quelby-report-tile";
  static readonly observedAttributes = ["detail-text", "image-url", "title-text", "compact"];
  #detailText: string | null = null;
  #imageUrl: string | null = null;
  #titleText: string | null = null;
  #isCompact = false;

  protected override store(name: string, text: string | null): void {
    if (name === "detail-text") this.#detailText = text;
    else if (name === "image-url") this.#imageUrl = text;
    else if (name === "title-text") this.#titleText = text;
    else this.#isCompact = text !== null;
  }

  override html() {
    // A null or empty URL falls back to the stock picture, so the frame is never without a source.
    // The alt text is empty because the texts beside it carry the meaning.
    return html`
      <div class="frame">
        <img src=${this.#imageUrl || `${Shared_assetBase()}shared/images/missing-unit.svg`} alt="" />
      </div>
      <div class="texts">
        ${this.#isCompact ? nothing : html`<div class="title">${this.#titleText}</div>`}
        <div class="detail">${this.#detailText}</div>
      </div>
    `;
  }
}
