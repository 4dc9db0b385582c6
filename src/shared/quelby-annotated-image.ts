/*
 * Shows up to two images, the photo and then its annotation, each left out while its address is
 * null or empty.
 */
import { html, nothing } from "lit-html";
import { DrawnElement } from "./element.ts";

/** A photo with what was drawn on it laid exactly over it. */
export class AnnotatedImage extends DrawnElement {
  static override readonly tagName = "quelby-annotated-image";
  static readonly observedAttributes = ["src", "annotation"];
  #src: string | null = null;
  #annotation: string | null = null;

  /**
   * Both texts are plain addresses, not JSON. The else takes any name but `src`, so a third
   * observed attribute would need its own branch.
   */
  protected override store(name: string, text: string | null): void {
    if (name === "src") this.#src = text;
    else this.#annotation = text;
  }

  override html() {
    return html`
      ${this.#src ? html`<img src=${this.#src} alt="" />` : nothing}
      ${this.#annotation ? html`<img class="annotation" src=${this.#annotation} alt="" />` : nothing}
    `;
  }
}
