/*
 * Draws the bell picture and, beside it in the markup, a labelled circle with the count. Both
 * attributes pass through schemas in store, and countText turns the stored number into the
 * circle's label.
 */
import { html } from "lit-html";
import { DrawnElement } from "./element.ts";
import { Shared_iconPicture } from "./icon-pictures.ts";
import { Shared_booleanSchema, Shared_nonNegativeIntegerSchema } from "./schemas.ts";

/** The bell with the number of unread notifications at its corner. */
export class NotificationBell extends DrawnElement {
  static override readonly tagName = "quelby-notification-bell";
  static override readonly place = "children";
  static readonly observedAttributes = ["count", "active"];
  #count: number | null = null;
  #isActive = false;

  protected override store(name: string, text: string | null): void {
    if (name === "count") this.#count = Shared_nonNegativeIntegerSchema(text);
    else this.#isActive = Shared_booleanSchema(text) ?? false;
  }

  override html() {
    return html`
      <div id="bell" class=${this.#isActive ? "active" : ""}>${Shared_iconPicture("notification-bell")}</div>
      <quelby-labelled-circle label=${countText(this.#count)}></quelby-labelled-circle>
    `;
  }
}

/**
 * Null gives an empty label, 99 stays "99" and 100 becomes "99+", so the label has three
 * characters at most.
 */
function countText(count: number | null): string {
  if (count === null) return "";
  return count > 99 ? "99+" : String(count);
}
