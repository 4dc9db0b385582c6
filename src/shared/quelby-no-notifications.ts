/*
 * Draws what an empty notification list shows: a message with the bell below it in a vertical
 * stack. The `lang` attribute goes through the language schema in store, and html picks the
 * message by the result on each draw.
 */
import { html } from "lit-html";
import { I18N_pick } from "../i18n/inline-texts.ts";
import { DrawnElement } from "./element.ts";
import { Shared_languageSchema } from "./schemas.ts";

const noneYet = { enGB: "You haven't received any notifications yet" };

export class NoNotifications extends DrawnElement {
  static override readonly tagName = "quelby-no-notifications";
  static readonly observedAttributes = ["lang"];
  #language: string | null = null;

  protected override store(_name: string, text: string | null): void {
    this.#language = Shared_languageSchema(text);
  }

  override html() {
    return html`
      <quelby-stack vertical>
        <div id="message">${I18N_pick(this.#language, noneYet)}</div>
        <quelby-notification-bell count="0"></quelby-notification-bell>
      </quelby-stack>
    `;
  }
}
