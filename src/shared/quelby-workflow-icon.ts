/*
 * Shows a workflow's type as an icon and puts its type and mode on the surrounding div as classes.
 * The schemas check both attributes before store() keeps them, so html() can use the type as a key
 * of the picture table.
 */
import { html, nothing } from "lit-html";
import { DrawnElement } from "./element.ts";
import { Shared_iconPicture } from "./icon-pictures.ts";
import { Shared_workflowModeSchema, Shared_workflowTypeSchema, type WorkflowIconType } from "./schemas.ts";

/**
 * A guide has no picture: its div is drawn empty, with the classes alone.
 */
const pictures = { guide: null, task: "task", training: "training", action: "lightning-hollow" } as const;

/** The page links this element's sheet itself. */
export class WorkflowIcon extends DrawnElement {
  static override readonly tagName = "quelby-workflow-icon";
  static override readonly place = "children";
  static override readonly sheet = "none";
  static readonly observedAttributes = ["type", "mode"];
  #type: WorkflowIconType | null = null;
  #mode: string | null = null;

  protected override store(name: string, text: string | null): void {
    if (name === "type") this.#type = Shared_workflowTypeSchema(text);
    else this.#mode = Shared_workflowModeSchema(text);
  }

  override html() {
    const picture = this.#type && pictures[this.#type];
    // Leaves out what is null: "task" and "active" give "task active", a type alone gives "task".
    const classes = [this.#type, this.#mode].filter(Boolean).join(" ");
    return html`<div class=${classes}>${picture ? Shared_iconPicture(picture) : nothing}</div>`;
  }
}
