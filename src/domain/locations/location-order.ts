import { Util_plainText } from "../../base/util/texts.ts";
import type { Location } from "../../storage/rows/location.ts";
import type { ListedLocation } from "./with-distance.ts";

type Named = Pick<Location, "name" | "worth">;

export function Loca_compareByName({ name: a }: Named, { name: b }: Named): number {
  return a.localeCompare(b);
}

/** What is worth more comes first, where both have a worth. */
export function Loca_compareByWorthThenName(a: Named, b: Named): number {
  return a.worth && b.worth && a.worth !== b.worth ? b.worth - a.worth : Loca_compareByName(a, b);
}

export function Loca_matchesSearch(
  text: string,
  { name, address }: Pick<ListedLocation, "name" | "address">,
): boolean {
  const wanted = Util_plainText(text).trim(); // keyboards end a suggested word with a space
  return Util_plainText(name).includes(wanted) || Util_plainText(address).includes(wanted);
}
