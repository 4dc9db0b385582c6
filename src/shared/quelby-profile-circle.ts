import { html } from "lit-html";
import { Util_initials } from "../base/util/texts.ts";
import { DrawnElement } from "./element.ts";
import { Shared_profileColorSchema } from "./schemas.ts";

/** A person: the initials on the person's colour, which the sheet reads from the attribute. */
export class ProfileCircle extends DrawnElement {
  static override readonly tagName = "quelby-profile-circle";
  static readonly observedAttributes = ["name", "color"];
  #initials = "";

  protected override store(name: string, text: string | null): void {
    if (name === "name") this.#initials = Util_initials(text ?? "");
    else Shared_profileColorSchema(text);
  }

  override html() {
    return html`<quelby-labelled-circle label=${this.#initials}></quelby-labelled-circle>`;
  }
}
