/*
 * Sends a usage event through the device shell, with the customer's name added and its values
 * turned into text, unless the build, network or session rules it out.
 */
import { DS_getData } from "../store/get-data.ts";

export type EventProperties = Record<string, unknown>;

const cellular = ["2g", "3g", "4g", "cellular"];

/** Sends one usage event. Never throws. */
export function sendUsageEvent(
  name: string,
  properties: EventProperties,
  onFailure: (error: unknown) => void,
  shell = globalThis.deviceShell,
): void {
  try {
    const { customer, user, appCenterMetricsDisabled } = DS_getData();
    console.log(name, JSON.stringify(properties));
    if (!ENV.isProduction || !shell?.analytics || appCenterMetricsDisabled) return;
    if (cellular.includes(shell.network?.type ?? "")) return;
    if (user?.quelbyStaff || customer?.name === "Test Server") return;

    // A `customerName` among the caller's properties wins over this one.
    const all = customer ? { customerName: customer.name, ...properties } : properties;
    const sent = Object.entries(all).map(([key, value]) => [key, String(value ?? "null")]);
    // A rejected promise ends here, a synchronous throw in the `catch` below.
    shell.analytics.trackEvent(name, Object.fromEntries(sent)).catch(onFailure);
  } catch (error) {
    onFailure(error);
  }
}
