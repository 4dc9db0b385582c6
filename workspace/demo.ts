/*
 * Seeds one customer with a single person as plain literal data, without teams, units or
 * workflows; the list can take further customers as further entries.
 */
import type { Seed } from "./workspace.ts";

export const demoCustomers: Seed[] = [
  {
    slug: "harbour-services",
    name: "Harbour Services",
    customerId: 11,
    features: ["multi-user-reports-v1"],
    preferences: [{ type: "location", data: { single: true } }],
    people: [
      {
        id: 1,
        name: "Ann Lee",
        email: "ann@harbour.example",
        jobTitle: "Operations lead",
        language: "en-GB",
        locale: "en-GB",
        office: 1,
        profileCircleColor: "blue",
      },
    ],
  },
];
