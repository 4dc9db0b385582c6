/*
 * Answers map tiles, map search, address lookups and route planning from fixed data and a small
 * planner. Route planning takes two steps: a posted request is stored under a new id, and later
 * questions for that id first hear that it is processing and then get the plan. The stored jobs
 * live in memory for as long as the server object does.
 */
import { randomUUID } from "node:crypto";
import cors from "@fastify/cors";
import type { FastifyInstance } from "fastify";
import { basicServer } from "./basic-server.ts";
import { metresBetween } from "./metres-between.ts";
import { existing } from "./refusal.ts";

type Stop = { location_id: string; lat: number; lon: number };
type RouteRequest = { vehicles: { start_address: Stop }[]; services: { id: string; address: Stop }[] };

/** Stands in for the services outside the organisation: map tiles, addresses of positions, map search, routes. */
export function outsideServer(): FastifyInstance {
  const app = basicServer();
  void app.register(cors);

  app.get("/:style/:zoom/:column/:row", (_request, reply) => reply.type("image/svg+xml").send(tile));

  app.get<{ Querystring: { q?: string } }>("/search", ({ query }, reply) =>
    reply.type("text/plain").send(`Here a map would show ${query.q}`),
  );

  app.post<{ Body: { location: string } }>("/geocoding/v1/address", ({ body }) => {
    // Two decimal numbers with a comma and no space count as a position: "50.1,-5" gets the fixed
    // address, while "50.1, -5" or a street name gets no locations.
    const isPosition = /^-?\d+(\.\d+)?,-?\d+(\.\d+)?$/.test(body.location);
    return { results: [{ locations: isPosition ? [address] : [] }] };
  });

  const jobs = new Map<string, { request: RouteRequest; isAsked: boolean }>();
  app.post<{ Body: RouteRequest }>("/api/1/vrp/optimize", ({ body }) => {
    const id = randomUUID();
    jobs.set(id, { request: body, isAsked: false });
    return { job_id: id };
  });

  app.get<{ Params: { id: string } }>("/api/1/vrp/solution/:id", ({ params }) => {
    // An unknown id is refused with 404 and "Job does not exist".
    const job = existing(jobs.get(params.id), "job");
    if (!job.isAsked) {
      job.isAsked = true; // a real one takes its time, too
      return { job_id: params.id, status: "processing" };
    }
    return {
      job_id: params.id,
      status: "finished",
      solution: { routes: [{ activities: plan(job.request) }] },
    };
  });
  return app;
}

const tile = `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256">
<rect width="256" height="256" fill="#dfe3e6" stroke="#cdd3d8"/></svg>`;

const address = {
  street: "12 Harbour Row",
  adminArea5: "Penhallow",
  adminArea4: "Cornwall",
  adminArea3: "England",
  adminArea1: "GB",
  postalCode: "TR11 4XY",
};

/** Plans a route: from the start, always on to the nearest stop that is left. */
function plan({ vehicles, services }: RouteRequest) {
  // A request without vehicles is refused here, when the plan is made, and not when it is
  // submitted.
  let here = existing(vehicles[0], "vehicle").start_address;
  const activities = [{ type: "start", location_id: here.location_id }];
  // Reads `here` at each call, so distances count from the stop reached last.
  const distance = ({ lat, lon }: Stop) => metresBetween([here.lat, here.lon], [lat, lon]);
  // The copy keeps the stored request whole, because each question after the first plans from it
  // again.
  const left = [...services];
  while (left.length > 0) {
    // Farthest first, so that `pop` takes the nearest. Of two stops equally far away, the one
    // later in the request is visited first.
    left.sort((a, b) => distance(b.address) - distance(a.address));
    here = left.pop()!.address;
    activities.push({ type: "service", location_id: here.location_id });
  }
  return activities;
}
