import type { Seed } from "../workspace.ts";
import { coffee } from "./coffee/coffee.ts";
import { marina } from "./marina/marina.ts";

/** Two companies to sign in to: one works in a single place, the other drives to its customers. */
export const demoCustomers = (): Seed[] => [marina(), coffee()];
