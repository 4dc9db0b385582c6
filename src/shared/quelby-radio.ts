import { html } from "lit-html";
import { live } from "lit-html/directives/live.js";
import { DrawnElement } from "./element.ts";

/** One radio with its label. The host moves `selected` among several: each stands alone in its shadow root. */
export class Radio extends DrawnElement {
  static override readonly tagName = "quelby-radio";
  static readonly observedAttributes = ["selected", "disabled"];
  #isSelected = false;
  #isDisabled = false;

  protected override store(name: string, text: string | null): void {
    if (name === "selected") this.#isSelected = text !== null;
    else this.#isDisabled = text !== null;
  }

  /** A press checks the input by itself: the redraw after it shows `selected` again, as the host left it. */
  override html() {
    return html`
      <input
        id="radio"
        type="radio"
        .checked=${live(this.#isSelected)}
        ?disabled=${this.#isDisabled}
        @change=${() => this.draw()}
      />
      <label for="radio" @click=${hearOnce}><slot><span class="placeholder"></span></slot></label>
    `;
  }
}

/** A click on the label also clicks the input: without this, the host would hear two. */
function hearOnce(event: Event): void {
  event.stopPropagation();
}
