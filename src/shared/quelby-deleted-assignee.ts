import { html } from "lit-html";
import { DrawnElement } from "./element.ts";

/** Stands where a deleted person or team was assigned. It keeps its last label. */
export class DeletedAssignee extends DrawnElement {
  static override readonly tagName = "quelby-deleted-assignee";
  static readonly observedAttributes = ["label"];
  #label = "";

  protected override store(_name: string, text: string | null): void {
    this.#label = text || this.#label;
  }

  override html() {
    return html`<div>${this.#label}</div>`;
  }
}
