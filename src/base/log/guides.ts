/*
 * Tells the agent of the in-app guides who uses the page: somebody logged out, under one shared
 * id, or a signed-in person with their customer. While `pendo` is missing a call does nothing, and
 * it isn't made up for later.
 */
import { settings } from "../settings.ts";
import type { Customer, User } from "../store/session-records.ts";

type Visitor = {
  visitor: { id?: string; email?: string; full_name?: string };
  account: { id?: string; name?: string };
};

declare global {
  /** The agent of the in-app guides, when the page has loaded one. */
  var pendo: { initialize(visitor: Visitor): void; identify(visitor: Visitor): void } | undefined;
}

const loggedOut = "VISITOR-UNIQUE-ID";

function loggedOutVisitor(): Visitor {
  return {
    visitor: { id: loggedOut, email: settings.guidesVisitorEmail, full_name: "Logged out" },
    account: { id: loggedOut, name: "Logged out" },
  };
}

export function Logg_initGuides(): void {
  globalThis.pendo?.initialize(loggedOutVisitor());
}

export function Logg_identifyLoggedOut(): void {
  globalThis.pendo?.identify(loggedOutVisitor());
}

/**
 * Staff get a prefix, so the `ssoId` "a1" is sent as "staff#a1" and stays apart from a plain "a1".
 */
export function Logg_identifyVisitor(customer: Customer, user: User): void {
  globalThis.pendo?.identify({
    visitor: {
      id: user.quelbyStaff ? `staff#${user.ssoId}` : user.ssoId,
      email: user.email,
      full_name: user.name,
    },
    account: { id: customer.slug, name: customer.name },
  });
}
