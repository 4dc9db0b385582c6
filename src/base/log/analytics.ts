import { DS_getData } from "../store/data-store.ts";
import { simpleError } from "./crash-report.ts";

type EventProperties = Record<string, unknown>;

const cellular = ["2g", "3g", "4g", "cellular"];

/** Sends one usage event. Never throws. */
export function Logg_trackEvent(
  name: string,
  properties: EventProperties = {},
  onFailure: (error: unknown) => void = simpleError,
  shell = globalThis.deviceShell,
): void {
  try {
    const { customer, user, appCenterMetricsDisabled } = DS_getData();
    console.log(name, JSON.stringify(properties));
    if (!ENV.isProduction || !shell?.analytics || appCenterMetricsDisabled) return;
    if (cellular.includes(shell.network?.type ?? "")) return;
    if (user?.quelbyStaff || customer?.name === "Test Server") return;

    const all = customer ? { customerName: customer.name, ...properties } : properties;
    const sent = Object.entries(all).map(([key, value]) => [key, String(value ?? "null")]);
    shell.analytics.trackEvent(name, Object.fromEntries(sent)).catch(onFailure);
  } catch (error) {
    onFailure(error);
  }
}

type DurationTimer = { getDurationInWholeSeconds(): string };

export function Logg_startTimer(): DurationTimer {
  const clock = globalThis.performance;
  if (!clock?.now) return { getDurationInWholeSeconds: () => "0" };
  const start = clock.now();
  return { getDurationInWholeSeconds: () => String(Math.round((clock.now() - start) / 1000)) };
}
