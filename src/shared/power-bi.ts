import type { IReportEmbedConfiguration } from "powerbi-client";

export type EmbeddedReport = {
  off(event: "loaded"): void;
  on(event: "loaded", handler: () => void): void;
  setAccessToken(token: string): Promise<unknown>;
};

export type PowerBiClient = {
  embed(container: HTMLElement, configuration: IReportEmbedConfiguration): EmbeddedReport;
};

/** The public embedding client, fetched when a report is first embedded. Tests replace `load`. */
export const powerBi = {
  async load(): Promise<PowerBiClient> {
    const { factories, service } = await import("powerbi-client");
    const { hpmFactory, wpmpFactory, routerFactory } = factories;
    return new service.Service(hpmFactory, wpmpFactory, routerFactory) as PowerBiClient;
  },
};
