import { Refusal } from "./refusal.ts";

/** Refuses a record that lacks a field, or has one that isn't listed; "name?" may be missing. */
export function checkFields(part: "query" | "body", listed: readonly string[] | "any", record: object): void {
  if (listed === "any") return;
  const given = Object.keys(record);
  const missing = listed.find((name) => !name.endsWith("?") && !given.includes(name));
  if (missing) throw new Refusal(400, `The ${part} lacks "${missing}"`);
  const unknown = given.find((name) => !listed.includes(name) && !listed.includes(`${name}?`));
  if (unknown) throw new Refusal(400, `The ${part} has an unknown field "${unknown}"`);
}
