import cors from "@fastify/cors";
import type { FastifyInstance } from "fastify";
import { answer } from "./answer.ts";
import { basicServer } from "./customer-server.ts";
import type { Servers } from "./servers.ts";
import { signInPage } from "./sign-on-pages.ts";

type Query = Record<string, string | undefined>;

/** Where people sign in: finds the workspace by the person's e-mail address and sends them back with a token. */
export function signOnServer(servers: Servers): FastifyInstance {
  const app = basicServer();
  void app.register(cors);

  app.get("/ping", () => ({}));

  app.get<{ Querystring: Query }>("/auth/login", (request, reply) => {
    const { email, password, redirectURI = "" } = request.query;
    const showPage = (problem?: string) =>
      reply.type("text/html").send(signInPage([...servers.workspaces.values()], request.query, problem));
    if (!email || password === undefined) return showPage();
    const found = servers.findPerson(email);
    if (!found) return showPage("Nobody here has this e-mail address.");
    const { workspace, person } = found;
    return answer({ workspace, operation: "signOn.login", person: person.name }, request, reply, () => {
      if ((person.password ?? "") !== password) return showPage("The password is wrong.");
      return reply.redirect(`${redirectURI}${workspace.signInQuery(person.name)}`);
    });
  });

  app.get<{ Querystring: Query }>("/auth/logout", (request, reply) => {
    const token = request.query.token ?? "";
    const session = servers.findSession(token);
    if (!session) return reply.code(204).send();
    const asked = { workspace: session.workspace, operation: "signOn.logout", person: session.person.name };
    return answer(asked, request, reply, () => {
      session.workspace.endSession(token);
      return reply.code(204).send();
    });
  });

  return app;
}
