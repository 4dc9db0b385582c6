/*
 * Draws a popup button marked disabled, with a spinner and a short text inside, and picks that
 * text by the `lang` attribute on each draw.
 */
import { html } from "lit-html";
import { I18N_pick } from "../i18n/inline-texts.ts";
import { DrawnElement } from "./element.ts";
import { Shared_languageSchema } from "./schemas.ts";

const workingOnIt = { enGB: "Working on it", srSP: "Working on it" };

/** Stands in place of a card's buttons while their action runs. */
export class InProgressPopupButton extends DrawnElement {
  static override readonly tagName = "quelby-in-progress-popup-button";
  static readonly observedAttributes = ["lang"];
  /**
   * Holds until `lang` is first stored; from then on the schema's result replaces it, even when
   * that is null.
   */
  #language: string | null = "en-GB";

  protected override store(_name: string, text: string | null): void {
    this.#language = Shared_languageSchema(text);
  }

  override html() {
    return html`
      <quelby-popup-button disabled>
        <quelby-spinner></quelby-spinner>
        ${I18N_pick(this.#language, workingOnIt)}
      </quelby-popup-button>
    `;
  }
}
