import cors from "@fastify/cors";
import type { FastifyInstance } from "fastify";
import { basicServer } from "./customer-server.ts";
import type { Servers } from "./servers.ts";

/** The object storage: takes the parts of files and gives whole files back. */
export function storageServer(_servers: Servers): FastifyInstance {
  const app = basicServer();
  void app.register(cors, { methods: ["GET", "PUT"], exposedHeaders: ["ETag"] });
  return app;
}
