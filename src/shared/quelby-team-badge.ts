/*
 * Shows a team's icon beside its name, which sits in an ellipsis element. The two observed
 * attributes set the name and whether the icon's box has the "faded" class.
 */
import { html } from "lit-html";
import { DrawnElement } from "./element.ts";
import { Shared_iconPicture } from "./icon-pictures.ts";
import { Shared_booleanSchema } from "./schemas.ts";

export class TeamBadge extends DrawnElement {
  static override readonly tagName = "quelby-team-badge";
  static readonly observedAttributes = ["name", "faded"];
  #teamName = "";
  #isFaded = false;

  protected override store(name: string, text: string | null): void {
    // A bare `faded` attribute has the text "" and counts as true; "false" or no attribute gives
    // false.
    if (name === "name") this.#teamName = text ?? "";
    else this.#isFaded = Shared_booleanSchema(text) ?? false;
  }

  override html() {
    return html`
      <div class="badge ${this.#isFaded ? "faded" : ""}">${Shared_iconPicture("team")}</div>
      <quelby-ellipsis>${this.#teamName}</quelby-ellipsis>
    `;
  }
}
