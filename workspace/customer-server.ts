/*
 * Turns the table of operations into routes and passes the requests to the handlers of the areas.
 * A request is first matched to a workspace and, if its token is valid, a person; then the login
 * and the fields are checked, and only then does the handler run. All of this goes through answer,
 * which gets the workspace and the operation's name along with the work to do.
 */
import cors from "@fastify/cors";
import type { FastifyInstance, FastifyRequest } from "fastify";
import { answer } from "./answer.ts";
import { handlers } from "./areas/handlers.ts";
import { basicServer } from "./basic-server.ts";
import { operations } from "./operations.ts";
import type { Person } from "./records.ts";
import { notLoggedIn, Refusal } from "./refusal.ts";
import type { Servers } from "./servers.ts";
import { checkFields } from "./validation.ts";
import type { Workspace } from "./workspace.ts";

type Parts = { params: Record<string, string>; query: Record<string, any>; body: any };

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
  for (const { name, verb, path, body: bodyFields, query: queryFields } of operations) {
    app.route({
      method: verb,
      url: path,
      handler: (request, reply) => {
        const { params, query, body = {} } = request as Parts;
        // Pictures and downloads are plain requests, without the app's headers.
        const isDownload = name === "getFile" && !request.headers.authorization;
        // A download has no session to tell the workspace, so the file's id has to lead to it.
        const caller = isDownload ? servers.findFile(params.fileId) : findCaller(servers, request);
        const { workspace, person } = caller;
        return answer({ workspace, operation: name, person: person?.name }, request, reply, async () => {
          // The checks run inside the callback, so that a refusal reaches answer, which knows the
          // workspace. The login comes first: a stranger gets no word about wrong fields.
          if (!person && !isDownload) throw notLoggedIn();
          checkFields("query", queryFields, query);
          checkFields("body", bodyFields, body);
          const call = { params, query, body, ...caller, storageAddress: servers.storageAddress };
          const result = await handlers[name](call as never);
          // The handler of getFile gives an address, to which the caller is sent on unless it asks
          // for the address itself. Handlers without a result answer with an empty text.
          return name === "getFile" && !query.doNotRedirect
            ? reply.redirect(result as string)
            : (result ?? "");
        });
      },
    });
  }
  app.setNotFoundHandler((request, reply) => {
    const { workspace, person } = findCaller(servers, request);
    return answer({ workspace, operation: "unknown", person: person?.name }, request, reply, () => {
      throw new Refusal(404, `No such route: ${request.method} ${request.url}`);
    });
  });
  return app;
}

/** Whoever sends a request; of one whose token isn't valid, only the workspace that it is meant for. */
function findCaller(
  servers: Servers,
  { headers }: FastifyRequest,
): { workspace: Workspace; person?: Person } {
  const session = servers.findSession(headers.authorization?.replace(/^Bearer /, ""));
  const slug = headers["x-qel-customer-slug"];
  // A session counts only for its own workspace. If the header names another one, the request goes
  // on there without a person, and so ends as not logged in. Without the header, the token alone
  // decides.
  if (session && (!slug || slug === session.workspace.settings.slug)) return session;
  const workspace = servers.workspaces.get(String(slug));
  if (!workspace) throw notLoggedIn();
  return { workspace };
}
