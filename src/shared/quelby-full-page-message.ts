/*
 * Draws a card from two attributes: store keeps the picture's path below the shared image folder
 * and the heading, and html puts both above the slotted content.
 */
import { html, nothing } from "lit-html";
import { Shared_assetBase } from "../base/util/elements.ts";
import { DrawnElement } from "./element.ts";

/** A card with a picture, a heading and whatever its host puts below. */
export class FullPageMessage extends DrawnElement {
  static override readonly tagName = "quelby-full-page-message";
  static readonly observedAttributes = ["image", "heading"];
  #imagePath: string | null = null;
  #heading: string | null = null;

  protected override store(name: string, text: string | null): void {
    if (name === "image") this.#imagePath = text;
    else this.#heading = text;
  }

  override html() {
    // An absent or empty path stays falsy here, so html leaves the img out instead of pointing it
    // at the bare folder.
    const image = this.#imagePath && `${Shared_assetBase()}shared/images/${this.#imagePath}`;
    return html`
      <div class="card">
        ${image ? html`<img src=${image} alt="" />` : nothing}
        <quelby-spacer vertical-spacing="18"></quelby-spacer>
        <h2>${this.#heading}</h2>
        <slot></slot>
      </div>
    `;
  }
}
