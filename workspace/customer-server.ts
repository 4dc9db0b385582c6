import cors from "@fastify/cors";
import Fastify, { type FastifyInstance, type FastifyReply, type FastifyRequest } from "fastify";
import { answer } from "./answer.ts";
import { handlers } from "./areas/handlers.ts";
import { operations } from "./operations.ts";
import { Refusal } from "./refusal.ts";
import type { Servers } from "./servers.ts";
import { checkFields } from "./validation.ts";

const mebibyte = 1024 * 1024;

/** The server that holds a customer's data: every operation of the table, each served by its area. */
export function customerServer(servers: Servers): FastifyInstance {
  const app = basicServer();
  void app.register(cors, {
    methods: ["GET", "POST", "PUT", "PATCH", "DELETE"],
    allowedHeaders: [
      ...["Authorization", "Content-Type", "x-qel-customer-slug"],
      ...["x-qel-log-group-id", "x-qel-log-group-name"],
    ],
  });
  for (const operation of operations) {
    const serve = async (request: FastifyRequest, reply: FastifyReply) => {
      const { workspace, person } = signedIn(servers, request);
      const { name } = operation;
      return answer({ workspace, operation: name, person: person.name }, request, reply, () => {
        const { params, query, body } = request as { params: any; query: any; body: any };
        checkFields("query", operation.query, query);
        checkFields("body", operation.body, body ?? {});
        return handlers[name]({ params, query, body: body ?? {}, workspace, person } as never) ?? "";
      });
    };
    app.route({ method: operation.verb, url: operation.path, handler: serve });
  }
  return app;
}

function signedIn(servers: Servers, request: FastifyRequest) {
  const token = request.headers.authorization?.replace(/^Bearer /, "") ?? "";
  const session = servers.findSession(token);
  const slug = request.headers["x-qel-customer-slug"];
  if (!session || (slug && slug !== session.workspace.slug)) {
    throw new Refusal(401, "[ERR 000001] User is not logged in");
  }
  return session;
}

/** A server that takes what the app sends: JSON without a body, raw bytes, and large bodies. */
export function basicServer(): FastifyInstance {
  const app = Fastify({ bodyLimit: 32 * mebibyte, exposeHeadRoutes: false, forceCloseConnections: true });
  app.addContentTypeParser("application/json", { parseAs: "string" }, (_request, text, done) => {
    try {
      done(null, text === "" ? undefined : JSON.parse(text as string));
    } catch {
      done(new Refusal(400, "The body is not JSON"));
    }
  });
  app.addContentTypeParser("*", { parseAs: "buffer" }, (_request, bytes, done) => done(null, bytes));
  app.setErrorHandler((error: Refusal & { statusCode?: number }, _request, reply) => {
    const status = error.status ?? error.statusCode ?? 500;
    if (status >= 500 && !(error instanceof Refusal)) console.error(error);
    void reply.code(status).send({ message: error.message });
  });
  app.setNotFoundHandler((request, reply) => {
    void reply.code(404).send({ message: `No such route: ${request.method} ${request.url}` });
  });
  return app;
}
