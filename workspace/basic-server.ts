import Fastify, { type FastifyInstance } from "fastify";
import { Refusal } from "./refusal.ts";

const mebibyte = 1024 * 1024;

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
  // On a connection that it uses again, a browser repeats a lost request by itself, and the app never learns of it.
  app.addHook("onSend", async (_request, reply) => void reply.header("Connection", "close"));
  app.setErrorHandler((error: Refusal & { statusCode?: number }, _request, reply) => {
    const status = error.status ?? error.statusCode ?? 500;
    if (status >= 500 && !(error instanceof Refusal)) console.error(error);
    void reply.code(status).send({ message: error.message, errors: error.errors });
  });
  return app;
}
