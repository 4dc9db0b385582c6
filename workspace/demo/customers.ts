import type { Seed } from "../workspace.ts";
import { bakery } from "./bakery/bakery.ts";
import { coffee } from "./coffee/coffee.ts";
import { marina } from "./marina/marina.ts";

/**
 * Companies to sign in to. Two work in a single place: in the marina several people share a report, in the
 * bakery nobody does. The third drives to its customers.
 */
export const demoCustomers = (): Seed[] => [marina(), bakery(), coffee()];
