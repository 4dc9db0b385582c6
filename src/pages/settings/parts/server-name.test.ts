/*
 * Pins down the server's shown name: the customer's name wins; otherwise the suffix and then a
 * final "Server" or "-server" are cut, while "-servers" stays whole.
 */
import { expect, test } from "vitest";
import { serverName } from "./server-name.ts";

test.each([
  ["Acme", "northwind.quelby.example", "Acme"],
  ["", "northwind-server.quelby.example", "northwind"],
  ["", "northwindServer.quelby.example", "northwind"],
  ["", "northwind.quelby.example", "northwind"],
  ["", "northwind-servers.quelby.example", "northwind-servers"],
  ["", "field.acme-server", "field.acme"],
])("the customer %j at %s is on the %s server", (name, domainName, shown) => {
  expect(serverName({ name, domainName }, { domainSuffix: ".quelby.example" })).toBe(shown);
});
