/*
 * Serves sign-in, password change and sign-out as GET requests, whose queries come from the app's
 * links or from the forms of the pages. Each route shows a page while something is missing and
 * otherwise does its work, which it hands to `answer` as a function together with the workspace
 * and the person concerned. Results go back to the app in the query of a redirect, except for
 * signing out, which has no content to give.
 */
import cors from "@fastify/cors";
import type { FastifyInstance, FastifyReply, FastifyRequest } from "fastify";
import { answer } from "./answer.ts";
import { basicServer } from "./basic-server.ts";
import type { Servers } from "./servers.ts";
import { passwordPage, signInPage } from "./sign-on-pages.ts";

type Query = Record<string, string | undefined>;
type Request = FastifyRequest<{ Querystring: Query }>;

/** Where people sign in: finds the workspace by the person's e-mail address and sends them back with a token. */
export function signOnServer(servers: Servers): FastifyInstance {
  const app = basicServer();
  void app.register(cors);
  const sendPage = (reply: FastifyReply, page: string) => reply.type("text/html").send(page);

  // Nothing more than a sign of life: the app must take an answer without content for one.
  app.get("/ping", (_request, reply) => reply.code(204).send());

  app.get("/auth/login", (request: Request, reply) => {
    const { email, password, redirectURI = "" } = request.query;
    const ask = (problem?: string) =>
      sendPage(reply, signInPage([...servers.workspaces.values()], request.query, problem));
    // An empty password counts as an attempt and only an absent one does not, because people
    // without a password sign in with the empty field.
    if (!email || password === undefined) return ask();
    const found = servers.findPerson(email);
    if (!found) return ask("Nobody here has this e-mail address.");
    const { workspace, person } = found;
    return answer({ workspace, operation: "signOn.login", person: person.name }, request, reply, () => {
      // Somebody without a password matches the empty text, so any other entry is turned down.
      if ((person.password ?? "") !== password) return ask("That is not the password.");
      return reply.redirect(`${redirectURI}${workspace.signInQuery(person)}`);
    });
  });

  app.get("/password/confirm", (request: Request, reply) => {
    const { sessionToken = "", redirectURI = "", password, answer: chosen } = request.query;
    const session = servers.findSession(sessionToken);
    const goBack = (result: string) => reply.redirect(`${redirectURI}?relayState=password-change&${result}`);
    // Cancelling is checked before the password, since that button submits the password field as
    // well. An unknown token leads back with the same result.
    if (!session || chosen === "cancel") return goBack("success=false");
    // Covers both the first visit, which has no password in its query, and a form sent with the
    // field empty.
    if (!password) return sendPage(reply, passwordPage(request.query, session.person.name));
    const { workspace, person } = session;
    return answer({ workspace, operation: "signOn.password", person: person.name }, request, reply, () => {
      workspace.tables.people.change(person.id, { password });
      // The old token stops working here, so the app has to take up the new one from the redirect.
      workspace.endSession(sessionToken);
      return goBack(`success=true&token=${workspace.startSession(person.id)}`);
    });
  });

  app.get("/auth/logout", (request: Request, reply) => {
    const { token = "" } = request.query;
    const session = servers.findSession(token);
    // Signing out with an unknown token gets the same 204 as a real one, so doing it twice does no
    // harm.
    if (!session) return reply.code(204).send();
    const { workspace, person } = session;
    return answer({ workspace, operation: "signOn.logout", person: person.name }, request, reply, () => {
      workspace.endSession(token);
      return reply.code(204).send();
    });
  });
  return app;
}
