import { expect, test } from "vitest";
import { UI_webAddress } from "./web-address.ts";

test.each([
  ["www.tides.example", "http://www.tides.example"],
  ["tides.example:8080/today?at=noon", "http://tides.example:8080/today?at=noon"],
  ...["https://tides.example", "mailto:ann@tides.example", "tel:+44123", "//tides.example"].map(same),
  ...["/files/3.pdf", "./plan.pdf", "#tides", "?at=1.5", "files/3.pdf", ""].map(same),
])("a link to %j leads to %j", (written, address) => {
  expect(UI_webAddress(written)).toBe(address);
});

/**
 * Makes the row for a link that must not change: "#tides" gives ["#tides", "#tides"].
 */
function same(address: string) {
  return [address, address];
}
