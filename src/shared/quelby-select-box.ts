import { html } from "lit-html";
import { DrawnElement } from "./element.ts";
import { Shared_booleanSchema } from "./schemas.ts";

/** The frame of a selection field. Its host opens the list and takes the clicks, also those while disabled. */
export class SelectBox extends DrawnElement {
  static override readonly tagName = "quelby-select-box";
  static readonly observedAttributes = ["open", "disabled", "invalid", "hide-chevron"];
  readonly #flags = new Map<string, boolean>();

  protected override store(name: string, text: string | null): void {
    this.#flags.set(name, Shared_booleanSchema(text) ?? false);
  }

  override html() {
    const classes = ["box", ...["disabled", "invalid"].filter((flag) => this.#flags.get(flag))];
    return html`
      <div class=${classes.join(" ")}>
        <slot></slot>
        <quelby-rotating-chevron
          direction=${this.#flags.get("open") ? "up" : "down"}
          hidden=${this.#flags.get("hide-chevron") ? "true" : "false"}
        ></quelby-rotating-chevron>
      </div>
    `;
  }
}
