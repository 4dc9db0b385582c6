/*
 * Draws a comment editor into its own light DOM and then fills two blocks of that editor's markup,
 * one with the writer's circle and one with the lightning or nothing. Attribute changes and being
 * connected lead to a drawing, which waits until content, users, placeholder and profile are
 * there. The observer repeats the filling as the editor's nodes come and change, and stops when
 * the element leaves the page.
 */
import { html, nothing, render } from "lit-html";
import type { UserProfile } from "../base/store/session-records.ts";
import { sheetLink } from "./element-sheets.ts";

type Writer = Pick<UserProfile, "name" | "profileCircleColor">;

/** The comment box with the writer's circle before it and, on request, a lightning to press in it. */
export class AdornedTextbox extends HTMLElement {
  static readonly observedAttributes = ["content", "users", "placeholder", "profile", "language", "action"];
  #profile: Writer | null = null;
  #hasAction = false;
  /** The editor is loaded later than its element: the blocks to fill come with it. */
  readonly #editorChanges = new MutationObserver(() => this.#fillBlocks());

  static register(): void {
    customElements.define("quelby-adorned-textbox", AdornedTextbox);
  }

  connectedCallback(): void {
    // Filling the blocks changes the subtree too and calls the observer again. That second run
    // renders the same values, so lit-html touches no nodes and it ends there.
    this.#editorChanges.observe(this, { childList: true, subtree: true });
    this.#draw();
  }

  disconnectedCallback(): void {
    this.#editorChanges.disconnect();
  }

  attributeChangedCallback(name: string, _oldValue: string | null, newValue: string | null): void {
    // A removed attribute counts as JSON null: the profile is then missing and the last drawing
    // stays as it was.
    if (name === "profile") this.#profile = JSON.parse(newValue ?? "null");
    else if (name === "action") this.#hasAction = JSON.parse(newValue ?? "null") === true;
    this.#draw();
  }

  #draw(): void {
    const isComplete = ["content", "users", "placeholder"].every((name) => this.hasAttribute(name));
    if (!isComplete || !this.#profile) return;
    // The attribute texts are passed on unparsed.
    const commentAdd = html`
      <quelby-comment-add
        content=${this.getAttribute("content")}
        placeholder=${this.getAttribute("placeholder")}
        users=${this.getAttribute("users")}
        language=${this.getAttribute("language") ?? nothing}
      ></quelby-comment-add>
    `;
    render(html`${sheetLink("quelby-adorned-textbox")}${commentAdd}`, this);
    this.#fillBlocks();
  }

  #fillBlocks(): void {
    const writer = this.querySelector<HTMLElement>(".richtext-entry-pre");
    const action = this.querySelector<HTMLElement>(".richtext-entry-action");
    if (!writer || !action || !this.#profile) return;
    const { name, profileCircleColor } = this.#profile;
    render(
      html`
        <quelby-profile-circle
          class="adorned-textbox-profile-circle"
          name=${name}
          color=${profileCircleColor ?? nothing}
        ></quelby-profile-circle>
      `,
      writer,
    );
    const lightning = html`<quelby-icon-lightning @click=${tellPressed}></quelby-icon-lightning>`;
    render(this.#hasAction ? lightning : nothing, action);
  }
}

function tellPressed(event: Event): void {
  // Sent from the lightning itself, it bubbles through the editor up to the adorned box, where a
  // host can listen.
  event.currentTarget!.dispatchEvent(new CustomEvent("QUELBY_ACTION_CLICKED", { bubbles: true }));
}
