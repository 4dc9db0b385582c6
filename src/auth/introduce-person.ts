import { I18N_setDateLocale } from "../i18n/dates.ts";
import { customerSet, userSet } from "../shell/log/crash-report.ts";
import { Logg_identifyVisitor } from "../shell/log/guides.ts";
import type { Customer, User } from "./records.ts";

/** Tells whoever keeps its own note of the signed-in person: crash reports, guides, and the wording of dates. */
export function introducePerson(user: User, customer: Customer): void {
  customerSet(customer.id, customer.name);
  userSet(user.id, user.email);
  I18N_setDateLocale(user.language);
  Logg_identifyVisitor(customer, user);
}
