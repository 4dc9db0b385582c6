import { html } from "lit-html";
import { DrawnElement } from "./element.ts";
import { Shared_booleanSchema, Shared_stackAlignSchema, Shared_stackSpaceSchema } from "./schemas.ts";

const schemas = {
  vertical: Shared_booleanSchema,
  align: Shared_stackAlignSchema,
  space: Shared_stackSpaceSchema,
};

/** Lays its children out in a row or a column; its sheet reads the attributes. */
export class Stack extends DrawnElement {
  static override readonly tagName = "quelby-stack";
  static readonly observedAttributes = Object.keys(schemas);

  protected override store(name: keyof typeof schemas, text: string | null): void {
    schemas[name](text);
  }

  override html() {
    return html`<slot></slot>`;
  }
}
