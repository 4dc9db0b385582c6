import type { Seed } from "../workspace.ts";
import { marina } from "./marina/marina.ts";

export const demoCustomers = (): Seed[] => [marina()];
