/*
 * Draws the same chevron picture for both directions and tells them apart by the class on its
 * wrapper.
 */
import { html } from "lit-html";
import { DrawnElement } from "./element.ts";
import { Shared_iconPicture } from "./icon-pictures.ts";
import { Shared_chevronDirectionSchema } from "./schemas.ts";

export class RotatingChevron extends DrawnElement {
  static override readonly tagName = "quelby-rotating-chevron";
  static readonly observedAttributes = ["direction"];
  #direction: "up" | "down" | null = "down";

  protected override store(_name: string, text: string | null): void {
    this.#direction = Shared_chevronDirectionSchema(text);
  }

  override html() {
    // If the schema gives null, the chevron falls back to "down", the same as before any attribute
    // is stored.
    return html`<div class=${this.#direction ?? "down"}>${Shared_iconPicture("chevron-down")}</div>`;
  }
}
