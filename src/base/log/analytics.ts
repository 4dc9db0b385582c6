/*
 * Passes usage events on, with `simpleError` to take their failures, and measures durations for
 * them as text.
 */
import { simpleError } from "./crash-report.ts";
import { type EventProperties, sendUsageEvent } from "./usage-event.ts";

/** Sends one usage event. Never throws. */
export function Logg_trackEvent(name: string, properties: EventProperties = {}): void {
  sendUsageEvent(name, properties, simpleError);
}

type DurationTimer = { getDurationInWholeSeconds(): string };

export function Logg_startTimer(): DurationTimer {
  const clock = globalThis.performance;
  // Without a clock the timer still answers, with "0".
  if (!clock?.now) return { getDurationInWholeSeconds: () => "0" };
  const start = clock.now();
  // Rounds to the nearest second: 1499 ms gives "1", 1500 ms gives "2".
  return { getDurationInWholeSeconds: () => String(Math.round((clock.now() - start) / 1000)) };
}
