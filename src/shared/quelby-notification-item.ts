/*
 * Draws one notification from attributes that arrive one at a time. Store turns each text into a
 * field, html lays out the profile circle, the sentence and the relative time, and reasonHtml
 * builds the sentence from the reason, the language and the names. Since attributes may come in
 * any order, every draw must cope with fields that are still unset.
 */
import { html, nothing, type TemplateResult } from "lit-html";
import { I18N_emphasise } from "../i18n/emphasis.ts";
import { I18N_pick } from "../i18n/inline-texts.ts";
import { DrawnElement } from "./element.ts";
import type { Noti_NotificationReason } from "./notification-reasons.ts";
import { neededNames, notificationSentences } from "./notification-sentences.ts";
import {
  Shared_booleanSchema,
  Shared_dateSchema,
  Shared_languageSchema,
  Shared_localeSchema,
  Shared_notificationReasonSchema,
  Shared_profileColorSchema,
} from "./schemas.ts";

/** One notification: who did what, and how long ago. */
export class NotificationItem extends DrawnElement {
  static override readonly tagName = "quelby-notification-item";
  static readonly observedAttributes = [
    "created-at",
    "user-name",
    "user-color",
    "lang",
    "locale",
    "reason",
    "read",
    "assignee-name",
    "old-report-status-name",
    "new-report-status-name",
  ];
  #createdAt: Date | null = null;
  /**
   * Falls back to an empty text and not to null, so a missing user name never holds the sentence
   * back in reasonHtml.
   */
  #userName = "";
  #userColor: string | null = null;
  #language: string | null = null;
  #locale: string | null = null;
  #reason: Noti_NotificationReason | null = null;
  #isRead = false;
  #assigneeName: string | null = null;
  #oldReportStatusName: string | null = null;
  #newReportStatusName: string | null = null;

  protected override store(name: string, text: string | null): void {
    switch (name) {
      case "created-at":
        this.#createdAt = Shared_dateSchema(text);
        break;
      case "user-name":
        this.#userName = text ?? "";
        break;
      case "user-color":
        this.#userColor = Shared_profileColorSchema(text);
        break;
      case "lang":
        this.#language = Shared_languageSchema(text);
        break;
      case "locale":
        this.#locale = Shared_localeSchema(text);
        break;
      case "reason":
        this.#reason = Shared_notificationReasonSchema(text);
        break;
      case "read":
        this.#isRead = Shared_booleanSchema(text) ?? false;
        break;
      case "assignee-name":
        this.#assigneeName = text;
        break;
      case "old-report-status-name":
        this.#oldReportStatusName = text;
        break;
      case "new-report-status-name":
        this.#newReportStatusName = text;
        break;
    }
  }

  override html() {
    const sentence = this.reasonHtml();
    // Null means that there is no reason, and the whole item stays empty. When a name is missing,
    // `nothing` passes this test: the circle and the time are drawn around an empty sentence.
    if (sentence === null) return nothing;
    // In an attribute, `nothing` leaves the attribute out, where null would set it to an empty
    // text that the inner element would have to parse.
    return html`
      <div class="item ${this.#isRead ? "read" : "unread"}">
        <quelby-profile-circle
          name=${this.#userName}
          color=${this.#userColor ?? nothing}
        ></quelby-profile-circle>
        <div>
          <div id="reason">${sentence}</div>
          <quelby-relative-time
            time=${this.#createdAt?.toISOString() ?? nothing}
            lang=${this.#language ?? nothing}
            locale=${this.#locale ?? nothing}
          ></quelby-relative-time>
        </div>
      </div>
    `;
  }

  /** Null without a reason; `nothing` when a name that the sentence needs is missing. */
  reasonHtml(): TemplateResult | typeof nothing | null {
    if (!this.#reason) return null;
    const names = {
      user: this.#userName,
      assignee: this.#assigneeName,
      oldStatus: this.#oldReportStatusName,
      newStatus: this.#newReportStatusName,
    };
    // A reason without an entry in neededNames needs no check. Only null counts as missing: an
    // assignee name that is present but empty lets the sentence through.
    if (neededNames[this.#reason]?.some((name) => names[name] === null)) return nothing;
    const pieces = I18N_emphasise(I18N_pick(this.#language, notificationSentences[this.#reason]), names);
    // The pieces are bound as text, so markup characters in a name show as typed; the b element
    // comes from this template alone.
    return html`${pieces.map(({ text, isStrong }) => (isStrong ? html`<b>${text}</b>` : text))}`;
  }
}
