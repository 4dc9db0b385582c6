/*
 * Embeds a Power BI report in a shadow root and keeps its access token up to date. Coming into the
 * page, moving to another document and each change of an observed attribute lead to the same
 * drawing step. It waits for the client, then embeds the report or hands the existing one the new
 * token, and tells listeners by `accessTokenLoaded`.
 */
import { html, render } from "lit-html";
import type { IReportEmbedConfiguration } from "powerbi-client";
import { sheetLink } from "./element-sheets.ts";
import { type EmbeddedReport, type PowerBiClient, powerBi } from "./power-bi.ts";

/** Numbers from the client's lists. They stand here because the client itself is loaded only when it is needed. */
const embedToken = 1;
const mobilePortrait = 2;

/** One Power BI report: embedded once, and given each new token afterwards. */
export class PowerBiReport extends HTMLElement {
  static readonly tagName = "powerbi-report";
  static readonly observedAttributes = ["report-id", "embed-url", "embed-token"];
  readonly #container: HTMLElement;
  #client: Promise<PowerBiClient> | null = null;
  #embed: EmbeddedReport | null = null;

  static register(): void {
    customElements.define(PowerBiReport.tagName, PowerBiReport);
  }

  constructor() {
    super();
    const root = this.attachShadow({ mode: "open" });
    render(html`<div class="powerbi-report-container"></div>${sheetLink("quelby-powerbi-report")}`, root);
    this.#container = root.querySelector("div")!;
  }

  get reportId(): string | null {
    return this.getAttribute("report-id");
  }

  get embedUrl(): string | null {
    return this.getAttribute("embed-url");
  }

  get embedToken(): string | null {
    return this.getAttribute("embed-token");
  }

  connectedCallback(): void {
    this.#draw();
  }

  adoptedCallback(): void {
    this.#draw();
  }

  attributeChangedCallback(): void {
    this.#draw();
  }

  async #draw(): Promise<void> {
    const { reportId, embedUrl, embedToken: token } = this;
    if (!embedUrl || !token) return;
    const client = await this.#load();
    // Several changes may wait for the same client. No `await` stands between this check and the
    // assignment below, so the first to go on embeds and the others find its report.
    if (this.#embed) {
      await this.#embed.setAccessToken(token);
      this.#tellLoaded(token);
    } else {
      this.#embed = client.embed(this.#container, configuration(reportId, embedUrl, token));
      this.#embed.off("loaded");
      // The handler keeps the token it was embedded with; later tokens are told from the branch
      // above.
      this.#embed.on("loaded", () => this.#tellLoaded(token));
    }
  }

  #load(): Promise<PowerBiClient> {
    this.#client ??= powerBi.load().catch((failure) => {
      this.#client = null; // the next change tries again
      throw failure;
    });
    return this.#client;
  }

  #tellLoaded(accessToken: string): void {
    this.dispatchEvent(new CustomEvent("accessTokenLoaded", { composed: true, detail: { accessToken } }));
  }
}

function configuration(
  reportId: string | null,
  embedUrl: string,
  accessToken: string,
): IReportEmbedConfiguration {
  // On a screen 390 wide the settings gain `layoutType` 2. At 500 or more the condition is false,
  // and spreading false adds nothing.
  return {
    type: "report",
    tokenType: embedToken,
    settings: { filterPaneEnabled: false, ...(screen.width < 500 && { layoutType: mobilePortrait }) },
    id: reportId ?? undefined,
    embedUrl,
    accessToken,
  };
}
