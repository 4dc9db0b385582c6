import type { Seed } from "../workspace.ts";
export const demoCustomers: Seed[] = [
  {
    slug: "harbour",
    name: "Harbour",
    preferences: [{ type: "location", data: { single: true } }],
    people: [{ id: 1, name: "Ann Lee" }],
  },
];
