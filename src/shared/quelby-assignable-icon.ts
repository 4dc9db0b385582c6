/*
 * Draws a profile circle for a user, a fixed picture for a team and nothing without an assignee.
 * The record arrives either as a JSON attribute or as an object through the property; both write
 * the same field, so the later one wins.
 */
import { html, nothing } from "lit-html";
import type { AssigneeRecord } from "./assignee-record.ts";
import { isUserAssignee } from "./assignees.ts";
import { DrawnElement } from "./element.ts";

/** The round picture of a person or a team. */
export class AssignableIcon extends DrawnElement {
  static override readonly tagName = "quelby-assignable-icon";
  static readonly observedAttributes = ["assignee"];
  #assignee: AssigneeRecord | null = null;

  /**
   * One attribute is observed, so its name need not be asked.
   */
  protected override store(_name: string, text: string | null): void {
    this.#assignee = text === null ? null : JSON.parse(text);
  }

  get assignee(): AssigneeRecord | null {
    return this.#assignee;
  }

  set assignee(assignee: AssigneeRecord | null) {
    this.#assignee = assignee;
    // Setting the property changes no attribute, so the drawing must be started here.
    this.draw();
  }

  override html() {
    const assignee = this.#assignee;
    if (!assignee) return nothing;
    // The picture is the same for all teams; the record's name is not shown.
    if (!isUserAssignee(assignee)) return teamPicture;
    return html`
      <quelby-profile-circle
        name=${assignee.name}
        color=${assignee.profileCircleColor ?? nothing}
      ></quelby-profile-circle>
    `;
  }
}

const teamPicture = html`
  <svg class="team" width="39" height="39" viewBox="0 0 39 39" fill="#4F5B68" aria-hidden="true">
    <circle cx="19.5" cy="19.5" r="19.5" fill="#DCEEF9" />
    <circle cx="19.5" cy="15.5" r="4" />
    <path d="M12 27.5c0-4.5 3-7 7.5-7s7.5 2.5 7.5 7z" />
    <circle cx="10.8" cy="17.5" r="2.7" />
    <circle cx="28.2" cy="17.5" r="2.7" />
    <path d="M10.5 26.5H5.5c0-3.3 2-5.2 5.3-5.2.8 0 1.5.1 2.1.3-1.4 1.2-2.2 2.8-2.4 4.9zM28.5 26.5h5c0-3.3-2-5.2-5.3-5.2-.8 0-1.5.1-2.1.3 1.4 1.2 2.2 2.8 2.4 4.9z" />
  </svg>
`;
