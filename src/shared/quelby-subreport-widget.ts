/*
 * Shows a report as a picture beside its title and, where there is one, its subject. Attribute
 * texts pass through store() into private fields, from which html() builds the markup.
 */
import { html, nothing } from "lit-html";
import { Shared_assetBase } from "../base/util/elements.ts";
import { I18N_pick } from "../i18n/inline-texts.ts";
import { DrawnElement } from "./element.ts";
import { Shared_languageSchema } from "./schemas.ts";

const subject = { enGB: "Subject", ptBR: "Subject" };

export class SubreportWidget extends DrawnElement {
  static override readonly tagName = "quelby-subreport-widget";
  static readonly observedAttributes = ["report-title", "report-subject", "language"];
  #reportTitle = "";
  #reportSubject: string | null = null;
  /**
   * Stands until a language attribute is stored; removing that attribute stores null, not this
   * value again.
   */
  #language: string | null = "en-GB";

  protected override store(name: string, text: string | null): void {
    if (name === "report-title") this.#reportTitle = text ?? "";
    else if (name === "report-subject") this.#reportSubject = text;
    else this.#language = Shared_languageSchema(text);
  }

  override html() {
    // Building the template draws nothing yet: it appears only if the markup below includes it,
    // which a null or empty subject prevents.
    const subjectLine = html`<div class="subject">${I18N_pick(this.#language, subject)}: ${this.#reportSubject}</div>`;
    return html`
      <img src="${Shared_assetBase()}shared/images/report.svg" alt="" />
      <div class="texts">
        <div class="title">${this.#reportTitle}</div>
        ${this.#reportSubject ? subjectLine : nothing}
      </div>
    `;
  }
}
