/*
 * Records usage events and measures durations.
 */
import { DS_getData } from "../store/data-store.ts";
import { simpleError } from "./crash-report.ts";

export type EventProperties = Record<string, unknown>;

/** Sends one usage event. Never throws. */
export function Logg_trackEvent(
  name: string,
  properties: EventProperties = {},
  onFailure: (error: unknown) => void = simpleError,
): void {
  // Reading the store and stringifying are both covered, as JSON.stringify throws on circular
  // values.
  try {
    const { customer: _customer } = DS_getData();
    console.log(name, JSON.stringify(properties));
  } catch (error) {
    onFailure(error);
  }
}

export type DurationTimer = { getDurationInWholeSeconds(): string };

export function Logg_startTimer(): DurationTimer {
  const clock = globalThis.performance;
  // Without a performance clock the duration is "0". Otherwise it is rounded: 1499 ms gives "1",
  // 1500 gives "2".
  if (!clock?.now) return { getDurationInWholeSeconds: () => "0" };
  const start = clock.now();
  return { getDurationInWholeSeconds: () => String(Math.round((clock.now() - start) / 1000)) };
}
