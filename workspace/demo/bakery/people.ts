/*
 * Defines two people and their one team. Both records spread the same common fields, and the named
 * ids let other records refer to a person.
 */
import type { Seed } from "../../workspace.ts";

export const [rosa, tom] = [1, 2];

export const teams = [{ id: 1, name: "Bakehouse" }];

const everyone = {
  teams,
  office: 1,
  officeName: "Thistledown Bakery",
  country: "United Kingdom",
  password: "demo",
};

export const people: Seed["people"] = [
  { ...everyone, id: rosa, name: "Rosa Whitlock", jobTitle: "Master baker", profileCircleColor: "orange" },
  { ...everyone, id: tom, name: "Tom Ashby", jobTitle: "Apprentice", profileCircleColor: "green" },
];
