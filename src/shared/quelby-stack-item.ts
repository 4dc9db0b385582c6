import { html } from "lit-html";
import { DrawnElement } from "./element.ts";
import { Shared_booleanSchema } from "./schemas.ts";

/** A child of a stack; with `grow` it takes up the free space. */
export class StackItem extends DrawnElement {
  static override readonly tagName = "quelby-stack-item";
  static readonly observedAttributes = ["grow"];

  protected override store(_name: string, text: string | null): void {
    Shared_booleanSchema(text);
  }

  override html() {
    return html`<slot></slot>`;
  }
}
