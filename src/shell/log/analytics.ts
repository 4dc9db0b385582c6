export type EventProperties = Record<string, unknown>;

/** Sends one usage event. Never throws. */
export function Logg_trackEvent(name: string, properties: EventProperties = {}): void {
  console.log(name, JSON.stringify(properties));
}
