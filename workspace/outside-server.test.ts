/*
 * Submits three stops to the running outside server, asks for the solution twice and checks the
 * status and order that come back. The servers start once on free ports and are closed after the
 * test, so the address is built only once the port is known.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { type Servers, startServers } from "./servers.ts";

let servers: Servers;
beforeAll(async () => {
  servers = await startServers();
});
afterAll(() => servers.stop());

test("a route is ready at the second question, and leads on to the nearest stop each time", async () => {
  const address = `http://127.0.0.1:${servers.ports.outside}/api/1/vrp`;
  const stop = (id: number, lat: number) => ({
    ...{ id: `location_${id}`, name: "" },
    address: { location_id: String(id), lat, lon: -2.7 },
  });
  // All stops share one longitude. From 52, stop 3 is nearest (0.05 degrees); from 51.95, stop 2
  // is 0.15 away and stop 1 0.35, hence 3, 2, 1.
  const body = JSON.stringify({
    vehicles: [{ start_address: { location_id: "current_location", lat: 52, lon: -2.7 } }],
    services: [stop(1, 52.3), stop(2, 52.1), stop(3, 51.95)],
  });
  const headers = { "Content-Type": "application/json" };
  const submitted = await fetch(`${address}/optimize?key=`, { method: "POST", headers, body });
  const { job_id } = await submitted.json();
  const ask = async () => (await fetch(`${address}/solution/${job_id}?key=`)).json();
  expect(await ask()).toMatchObject({ status: "processing" });
  const { status, solution } = await ask();
  const order = solution.routes[0].activities.map((one: any) => one.location_id);
  expect([status, ...order]).toEqual(["finished", "current_location", "3", "2", "1"]);
});
