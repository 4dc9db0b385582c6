/*
 * Draws a scrollable list box of assignees, a batch of rows at a time, and reports hovering and
 * choosing as events that carry the row's index. Values arrive as JSON attributes through store()
 * or directly through the setters, and both ways meet in #show and #highlight. The host owns the
 * selection: a click changes nothing here until the host sets `selected`. Scrolling near the end
 * raises the row count and draws again.
 */
import { html, nothing } from "lit-html";
import { I18N_pick } from "../i18n/inline-texts.ts";
import type { AssigneeRecord } from "./assignee-record.ts";
import { DrawnElement } from "./element.ts";

const noResults = { enGB: "We couldn't find any results that match your criteria" };

/** A workspace may have thousands of people: rows are drawn as far as someone scrolls. */
const rowsAtOnce = 30;

/** People and teams with one row highlighted. It tells where a row is hovered or chosen, and keeps neither. */
export class UserList extends DrawnElement {
  static override readonly tagName = "quelby-user-list";
  static override readonly sheet = "linked";
  static readonly observedAttributes = ["items", "selected", "language"];
  override readonly events = ["onHovered", "onSelected"];
  #items: readonly AssigneeRecord[] | null = null;
  #selected: number | null = null;
  #language: string | null = null;
  /**
   * The row last told of by pointer, kept only to avoid repeating the event; it doesn't affect the
   * markup.
   */
  #hovered: number | null = null;
  #rowCount = rowsAtOnce;

  protected override store(name: string, text: string | null): void {
    // Attributes hold JSON, so a language arrives in quotes and the text "null" clears a value
    // just as an absent attribute does.
    const value = text === null ? null : JSON.parse(text);
    if (name === "items") this.#show(value);
    else if (name === "selected") this.#highlight(value);
    else this.#language = value;
  }

  set items(items: readonly AssigneeRecord[] | null) {
    this.#show(items);
    this.draw();
  }

  set selected(selected: number | null) {
    this.#highlight(selected);
    this.draw();
  }

  set language(language: string | null) {
    this.#language = language;
    this.draw();
  }

  scrollSelectedIntoView(): void {
    // Does nothing if no selected row is drawn, and "nearest" leaves the list still when the row
    // is already in full view.
    this.shadowRoot!.querySelector(".selected")?.scrollIntoView({ block: "nearest" });
  }

  override html() {
    // Nothing is drawn until all three values are there. The selection is compared with null
    // because 0, the first row, is valid.
    if (!this.#items || this.#selected === null || !this.#language) return nothing;
    if (this.#items.length === 0) {
      return html`<div class="empty">${I18N_pick(this.#language, noResults)}${magnifyingGlass}</div>`;
    }
    // The selected row must be among those drawn, or it could not be scrolled to: with row 50
    // selected and a count of 30, 80 rows are drawn.
    const rows = this.#items.slice(0, Math.max(this.#rowCount, this.#selected + rowsAtOnce));
    return html`
      <div
        class="list"
        role="listbox"
        tabindex="-1"
        @scroll=${(event: Event) => this.#drawMore(event.currentTarget as Element)}
      >
        ${rows.map((item, index) => this.#row(item, index))}
      </div>
    `;
  }

  #show(items: readonly AssigneeRecord[] | null): void {
    this.#items = items;
    // New items start again from one batch, however far the former list was scrolled.
    this.#rowCount = rowsAtOnce;
  }

  #highlight(index: number | null): void {
    this.#selected = index;
    // If the host highlights the hovered row itself, the memory stays and further pointer moves
    // are silent; another row clears it, so the next move tells again.
    if (index !== this.#hovered) this.#hovered = null;
  }

  #drawMore(list: Element): void {
    const drawn = list.childElementCount;
    // True when less than one list height is left below the view: at 300 px high with 1200 px of
    // content, from just past 600 px.
    const isNearEnd = list.scrollTop + 2 * list.clientHeight > list.scrollHeight;
    if (!isNearEnd || drawn >= this.#items!.length) return;
    // Counts from the rows really drawn, since a far selection may have drawn more than #rowCount.
    this.#rowCount = drawn + rowsAtOnce;
    this.draw();
  }

  #row(item: AssigneeRecord, index: number) {
    const isSelected = index === this.#selected;
    return html`
      <div
        class="row ${isSelected ? "selected" : ""}"
        role="option"
        aria-selected=${isSelected}
        tabindex="-1"
        @pointermove=${() => this.#hover(index)}
        @focus=${() => this.#tell("onHovered", index)}
        @click=${() => this.#tell("onSelected", index)}
      >
        <quelby-assignable-icon .assignee=${item} aria-hidden="true"></quelby-assignable-icon>
        ${item.name}
      </div>
    `;
  }

  /** Tells of a row once, until another is highlighted: keys may scroll the list under a pointer that stays still. */
  #hover(index: number): void {
    if (index === this.#hovered) return;
    this.#hovered = index;
    this.#tell("onHovered", index);
  }

  #tell(name: string, index: number): void {
    this.dispatchEvent(new CustomEvent(name, { detail: index }));
  }
}

/**
 * May stand below the class because html() reads it only when drawing, after the module has run.
 */
const magnifyingGlass = html`
  <svg width="54" height="57" viewBox="0 0 54 57" fill="none" stroke-width="4" stroke-linecap="round" aria-hidden="true">
    <path stroke="#4F5B68" stroke-width="6" d="M35.5 37.5L48 51" />
    <circle cx="23" cy="24" r="18" fill="#F0ECFF" stroke="#794BFF" />
    <path stroke="#4F5B68" stroke-width="3" d="M17 20.5v1.5M29 20.5V22M17 31.5q6-5 12 0" />
  </svg>
`;
