import type { Customer } from "../base/store/session-records.ts";

/** Ports of the services on a developer's own machine. */
export const devPorts = { api: 1330, auth: 7000 } as const;

/** The address that a customer's server answers at, without a trailing slash. */
export function Serv_serverUrl(customer: Customer | null): string | null {
  if (!customer) return null;
  return customer.name === "local"
    ? `http://${customer.domainName}:${devPorts.api}`
    : `https://${customer.domainName}`;
}
