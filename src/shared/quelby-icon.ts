import { nothing } from "lit-html";
import { DrawnElement } from "./element.ts";
import type { IconName } from "./icon-names.ts";
import { Shared_iconPicture } from "./icon-pictures.ts";
import { Shared_iconNameSchema } from "./schemas.ts";

/** Any picture of the set, as a child that the page's sheets size and colour. */
export class Icon extends DrawnElement {
  static override readonly tagName = "quelby-icon";
  static override readonly place = "children";
  static override readonly sheet = "none";
  static readonly observedAttributes = ["icon-name"];
  #name: IconName | null = null;

  protected override store(_name: string, text: string | null): void {
    this.#name = Shared_iconNameSchema(text);
  }

  override html() {
    return this.#name ? Shared_iconPicture(this.#name) : nothing;
  }
}
