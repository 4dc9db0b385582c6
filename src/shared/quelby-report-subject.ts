/*
 * Hands its attributes on to a report tile and adds the translated title. It draws among its own
 * children and not in a shadow root, and brings no sheet, so the tile does the styling.
 */
import { html, nothing } from "lit-html";
import { I18N_pick } from "../i18n/inline-texts.ts";
import { DrawnElement } from "./element.ts";
import { Shared_languageSchema } from "./schemas.ts";

const reportSubject = { enGB: "Report subject", srSP: "Report subject" };

/** The tile of the unit that a report is about. */
export class ReportSubject extends DrawnElement {
  static override readonly tagName = "quelby-report-subject";
  static override readonly place = "children";
  static override readonly sheet = "none";
  static readonly observedAttributes = ["unit-name", "image-url", "language", "compact"];
  #unitName: string | null = null;
  #imageUrl: string | null = null;
  #language: string | null = null;
  #isCompact = false;

  protected override store(name: string, text: string | null): void {
    // `unit-name` and `image-url` are kept as they come. `compact` counts by presence, so even
    // compact="false" makes the tile compact.
    if (name === "unit-name") this.#unitName = text;
    else if (name === "image-url") this.#imageUrl = text;
    else if (name === "language") this.#language = Shared_languageSchema(text);
    else this.#isCompact = text !== null;
  }

  override html() {
    // An empty image URL is left out like a missing one, and the tile then shows its own
    // substitute picture.
    return html`
      <quelby-report-tile
        title-text=${I18N_pick(this.#language, reportSubject)}
        detail-text=${this.#unitName ?? ""}
        image-url=${this.#imageUrl || nothing}
        ?compact=${this.#isCompact}
      ></quelby-report-tile>
    `;
  }
}
