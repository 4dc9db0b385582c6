/*
 * Shows either a text box with a popover list or the chosen assignee with a button to clear it,
 * depending on `selected`. Typing, the view buttons and new records go through `#workOutItems`,
 * which fills `#filteredItems`; `#selectedIndex` points into that list for the highlight, the keys
 * and the choice. A choice or a clearing is sent out as an event and shows when the host sets
 * `selected`. `draw` also moves the focus, as the part that had it may just have been hidden.
 * `#setOpen` keeps the open state and its layer together.
 */
import { html, nothing } from "lit-html";
import { live } from "lit-html/directives/live.js";
import { createRef, ref } from "lit-html/directives/ref.js";
import { Util_textSearch } from "../base/util/texts.ts";
import { I18N_pick } from "../i18n/inline-texts.ts";
import { I18N_defaultLanguage } from "../i18n/languages.ts";
import type { AssigneeRecord, TeamRecord } from "./assignee-record.ts";
import { clearingButton } from "./clearing-button.ts";
import { DrawnElement } from "./element.ts";
import { addLayer } from "./layers.ts";
import type { UserList } from "./quelby-user-list.ts";

/** A simple search, until the first list opens and loads the real one: that would make each start of the app slower. */
let searchByName = (records: readonly AssigneeRecord[], text: string): readonly AssigneeRecord[] => {
  const isFound = Util_textSearch(text);
  return records.filter(({ name }) => isFound(name));
};

/**
 * Replaces the variable for the whole module, so all selects share the loaded function from then
 * on.
 */
async function loadSearch(): Promise<void> {
  ({ searchByName } = await import("./search-by-name.ts"));
}

export const AssigneeSelectView = { All: 1, Users: 2, Teams: 3 } as const;
type View = (typeof AssigneeSelectView)[keyof typeof AssigneeSelectView];

const texts = {
  assignee: { enGB: "Assignee" },
  clear: { enGB: "Clear" },
  deletedUser: { enGB: "Deleted user" },
};

const views = [
  { view: AssigneeSelectView.All, label: { enGB: "View all" } },
  { view: AssigneeSelectView.Users, label: { enGB: "Users" } },
  { view: AssigneeSelectView.Teams, label: { enGB: "Teams" } },
];

/** Picks a person or a team by name. It reports a choice with `onChange`; the host answers with `selected`. */
export class AssigneeSelect extends DrawnElement {
  static override readonly tagName = "quelby-assignee-select";
  static override readonly sheet = "linked";
  static readonly observedAttributes = ["placeholder", "users", "teams", "selected", "language", "disabled"];
  override readonly events = ["onChange"];

  #placeholder: string | null = null;
  #users: AssigneeRecord[] = [];
  #teams: TeamRecord[] = [];
  #selected: AssigneeRecord | null = null;
  #language: string | null = null;
  #isDisabled = false;

  #filter = "";
  #view: View = AssigneeSelectView.All;
  #selectedIndex = 0;
  #filteredItems: readonly AssigneeRecord[] = [];
  #isOpen = false;
  #removeLayer = () => {};
  /**
   * Keeps the list out of the page until it is first needed; afterwards it stays and is merely
   * hidden.
   */
  #hasBeenOpen = false;
  /**
   * Remembers across drawings that the text box should get the focus once `selected` is gone.
   */
  #wantsFocus = false;
  #isMovingFocus = false;

  readonly #textBox = createRef<HTMLInputElement>();
  readonly #userList = createRef<UserList>();

  disconnectedCallback(): void {
    // The layer holds this element's `#close`, so it has to go when the element does.
    this.#setOpen(false);
  }

  protected override store(name: string, text: string | null): void {
    const value = text === null ? null : JSON.parse(text);
    if (name === "placeholder") this.#placeholder = value;
    else if (name === "selected") this.#selected = value;
    else if (name === "language") this.#language = value;
    else if (name === "disabled") this.#isDisabled = value === true;
    else {
      if (name === "users") this.#users = value ?? [];
      else this.#teams = value ?? [];
      // New records make the old matches stale, so the list is worked out again; the typed text
      // and the highlight start afresh.
      this.#setFilter("");
    }
  }

  override draw(): void {
    // Must be asked before drawing, which may hide the text box.
    const wasTyping = this.#textBox.value?.matches(":focus");
    super.draw();
    const textBox = this.#textBox.value!;
    if (this.#selected && wasTyping) {
      // The flag keeps `#enter` from taking this move for a focus from outside and opening the
      // list again after a choice.
      this.#isMovingFocus = true;
      this.shadowRoot!.querySelector<HTMLElement>(".assignee")!.focus();
      this.#isMovingFocus = false;
    } else if (this.#wantsFocus && !this.#selected) {
      this.#wantsFocus = false;
      textBox.focus();
      // The focus often comes from a button inside, for which `#enter` opens nothing, so it is
      // done here. A disabled box refuses the focus and stays closed.
      if (textBox.matches(":focus")) this.#open();
    }
  }

  /** Parts that may have the focus are hidden, not removed: the lost focus would close the list during the drawing. */
  override html() {
    return html`
      <div class="column" @focusin=${this.#enter} @focusout=${this.#leave}>
        ${this.#typing()} ${this.#choice()}
        <quelby-popover ?hidden=${!this.#isOpen}>${this.#hasBeenOpen ? this.#list() : nothing}</quelby-popover>
      </div>
    `;
  }

  #typing() {
    // `live` compares with what the box really holds, not with the last value drawn, as typing
    // changes it in between.
    return html`
      <input
        ${ref(this.#textBox)}
        type="text"
        role="combobox"
        autocomplete="off"
        aria-autocomplete="list"
        aria-expanded=${this.#isOpen}
        aria-label=${this.#placeholder || I18N_pick(this.#language, texts.assignee)}
        placeholder=${this.#placeholder ?? ""}
        .value=${live(this.#filter)}
        ?hidden=${this.#selected !== null}
        ?disabled=${this.#isDisabled}
        @input=${this.#type}
        @click=${this.#open}
        @keydown=${this.#pressKey}
      />
    `;
  }

  #choice() {
    const selected = this.#selected;
    // Runs on a press, when there is a selection. A deleted user's name is not put into the box.
    const editName = () => this.#clear(selected?.isDeleted ? "" : selected!.name);
    return html`
      <div class="selected" ?hidden=${selected === null}>
        ${clearingButton("assignee", editName, selected && this.#assignee(selected))}
        ${clearingButton("cross", () => this.#clear(""), cross, I18N_pick(this.#language, texts.clear))}
      </div>
    `;
  }

  #assignee(assignee: AssigneeRecord) {
    if (assignee.isDeleted) {
      const label = I18N_pick(this.#language, texts.deletedUser);
      return html`<quelby-deleted-assignee label=${label}></quelby-deleted-assignee>`;
    }
    return html`
      <quelby-assignable-icon .assignee=${assignee} aria-hidden="true"></quelby-assignable-icon>
      <span>${assignee.name}</span>
    `;
  }

  #list() {
    // Undefined when nothing matches; the check for open keeps a hidden list from announcing a
    // name.
    const highlighted = this.#isOpen && this.#filteredItems[this.#selectedIndex];
    return html`
      ${this.#users.length > 0 && this.#teams.length > 0 ? this.#viewButtons() : nothing}
      <quelby-user-list
        ${ref(this.#userList)}
        .items=${this.#filteredItems}
        .selected=${this.#selectedIndex}
        .language=${this.#language ?? I18N_defaultLanguage}
        @onHovered=${(event: CustomEvent<number>) => this.#highlight(event.detail)}
        @onSelected=${(event: CustomEvent<number>) => this.#choose(event.detail)}
      ></quelby-user-list>
      <div class="announced" aria-live="polite">${highlighted ? highlighted.name : nothing}</div>
    `;
  }

  #viewButtons() {
    return html`
      <div class="views">
        ${views.map(({ view, label }) => {
          const isCurrent = view === this.#view;
          return html`
            <button
              type="button"
              class=${isCurrent ? "active" : ""}
              aria-pressed=${isCurrent}
              @click=${() => this.#show(view)}
            >
              ${I18N_pick(this.#language, label)}
            </button>
          `;
        })}
      </div>
    `;
  }

  readonly #open = () => {
    if (this.#isOpen) return;
    this.#setOpen(true);
    this.#hasBeenOpen = true;
    this.draw();
    // The list is already drawn by now. Once the real search is there, typed text is searched
    // again with it.
    void loadSearch().then(
      () => this.#filter && this.#show(this.#view),
      () => {}, // without a connection the simple search stays
    );
  };

  /** The list opens when the focus comes from outside: once someone has chosen, it stays closed. */
  readonly #enter = ({ relatedTarget }: FocusEvent) => {
    const cameFromInside = this.#isMovingFocus || this.shadowRoot!.contains(relatedTarget as Node | null);
    if (!cameFromInside) this.#open();
  };

  readonly #leave = ({ relatedTarget }: FocusEvent) => {
    // `contains(null)` is false, so losing the focus to nowhere closes the list as well.
    if (this.shadowRoot!.contains(relatedTarget as Node | null)) return;
    this.#setOpen(false);
    // A late answer from the host must not pull the focus back to a box that the user has left.
    this.#wantsFocus = false;
    this.draw();
  };

  readonly #type = () => {
    // The filter is set first so that opening draws the new matches. On an open list `#open` does
    // nothing, and `#highlight` does the drawing.
    this.#setFilter(this.#textBox.value!.value);
    this.#open();
    this.#highlight(0);
    this.#userList.value?.scrollSelectedIntoView();
  };

  readonly #pressKey = (event: KeyboardEvent) => {
    if (event.key === "ArrowDown") this.#moveHighlight(1);
    else if (event.key === "ArrowUp") this.#moveHighlight(-1);
    else if (this.#isOpen && isChoosingKey(event)) this.#choose(this.#selectedIndex);
    else return;
    // Reached for handled keys alone: a Tab that chooses must not move the focus on as well, while
    // other keys keep their effect.
    event.preventDefault();
  };

  #moveHighlight(by: 1 | -1): void {
    this.#open();
    // Stays within the list: with three entries at index 2, down gives min(3, 2) = 2. For an empty
    // list min(1, -1) = -1 is raised to 0.
    this.#highlight(Math.max(0, Math.min(this.#selectedIndex + by, this.#filteredItems.length - 1)));
    this.#userList.value?.scrollSelectedIntoView();
  }

  #highlight(index: number): void {
    this.#selectedIndex = index;
    this.draw();
  }

  #show(view: View): void {
    this.#view = view;
    this.#workOutItems();
    this.draw();
  }

  #setFilter(text: string): void {
    this.#filter = text;
    this.#selectedIndex = 0;
    this.#workOutItems();
  }

  #workOutItems(): void {
    const users = this.#view === AssigneeSelectView.Teams ? [] : this.#users;
    const teams = this.#view === AssigneeSelectView.Users ? [] : this.#teams;
    const named = [...users, ...teams].filter(({ name }) => name !== "");
    this.#filteredItems = searchByName(named, this.#filter);
  }

  #choose(index: number): void {
    // With no match the index finds undefined, so Enter reports null as a clearing does.
    // `#selected` is left to the host.
    this.#tellChange(this.#filteredItems[index]);
    this.#close();
  }

  readonly #close = () => {
    this.#setOpen(false);
    this.draw();
  };

  #setOpen(isOpen: boolean): void {
    this.#isOpen = isOpen;
    // The old layer goes first, so this element has at most one, however often this is called.
    this.#removeLayer();
    this.#removeLayer = isOpen ? addLayer({ close: this.#close }) : () => {};
  }

  /** The host may take `selected` away only later: the text box, hidden until then, gets the focus when it shows. */
  #clear(text: string): void {
    this.#tellChange();
    this.#setFilter(text);
    // Set after the event: if the host has already answered during it, the drawing below moves the
    // focus, otherwise a later one does, once `selected` is gone.
    this.#wantsFocus = true;
    this.draw();
  }

  #tellChange(assignee?: AssigneeRecord): void {
    // Without a record the detail becomes null. The event does not bubble, so a host listens on
    // the element itself.
    this.dispatchEvent(new CustomEvent("onChange", { detail: assignee }));
  }
}

/** Shift and Tab leave the box, so that nobody is caught in it. */
function isChoosingKey({ key, shiftKey }: KeyboardEvent): boolean {
  return key === "Enter" || (key === "Tab" && !shiftKey);
}

const cross = html`
  <svg width="24" height="24" viewBox="0 0 24 24" fill="none" stroke="currentColor" stroke-width="2.2" stroke-linecap="round" aria-hidden="true">
    <path d="M7 7l10 10M17 7L7 17" />
  </svg>
`;
