import { settings } from "../../../base/settings.ts";
import type { Customer } from "../../../base/store/session-records.ts";

/** What people call the server: its customer, else the telling part of its address. */
export function serverName(
  { name, domainName }: Pick<Customer, "name" | "domainName">,
  { domainSuffix }: { domainSuffix: string } = settings,
): string {
  return name || domainName.replace(domainSuffix, "").replace(/-?[Ss]erver$/, "");
}
