import { customerSet, userSet } from "../../../base/log/crash-report.ts";
import { Logg_identifyVisitor } from "../../../base/log/guides.ts";
import type { Customer, User } from "../../../base/store/session-records.ts";
import { I18N_setDateLocale } from "../../../i18n/dates.ts";

/** Tells whoever keeps its own note of the signed-in person: crash reports, guides, and the wording of dates. */
export function introducePerson(user: User, customer: Customer): void {
  customerSet(customer.id, customer.name);
  userSet(user.id, user.email);
  I18N_setDateLocale(user.language);
  Logg_identifyVisitor(customer, user);
}
