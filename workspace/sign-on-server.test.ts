/*
 * Walks through signing in, changing a password and signing out over HTTP, as a browser would, and
 * looks into the servers to see which sessions are left. The steps of the first test build on each
 * other: tokens and the new password carry over from one request to the next. One seeded person
 * serves both tests.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { type Servers, startServers } from "./servers.ts";
import { Workspace } from "./workspace.ts";

let servers: Servers;
beforeAll(async () => {
  servers = await startServers();
  const people = [{ id: 1, name: "Ann Lee", email: "ann@acme.example", password: "old one" }];
  servers.add(Workspace.fromSeed({ slug: "acme", name: "Acme", customerId: 5, people }));
});
afterAll(() => servers.stop());

const home = "http://127.0.0.1:5173";

/** Where the sign-on server leads, or the page that it shows. */
async function ask(path: string, query: Record<string, string>): Promise<string> {
  // `redirectURI` comes last, so it wins over one in `query`.
  const search = new URLSearchParams({ ...query, redirectURI: home });
  const address = `http://127.0.0.1:${servers.ports.signOn}${path}?${search}`;
  // Redirects must not be followed: the target itself is what the tests check, and nothing needs
  // to listen at `home`.
  const answer = await fetch(address, { redirect: "manual" });
  return answer.headers.get("location") ?? answer.text();
}
/**
 * Takes the token up to the next "&" or the end of the address. It gives an empty text if there is
 * none, which is how a failed sign-in shows.
 */
const tokenIn = (address: string) => /&token=([\w.-]+)(&|$)/.exec(address)?.[1] ?? "";

test("signs in, changes the password and signs out", async () => {
  const email = "ann@acme.example";
  // Without a password this is no attempt yet, so the form comes back with the address filled in.
  expect(await ask("/auth/login", { email })).toContain(`value="${email}"`);
  expect(await ask("/auth/login", { email, password: "guess" })).toContain("That is not the password.");
  const signedIn = await ask("/auth/login", { email, password: "old one" });
  const sessionToken = tokenIn(signedIn);
  expect(signedIn).toBe(
    `${home}?relayState=login&token=${sessionToken}&customerId=5&customerName=local&customerSlug=acme&serverURL=127.0.0.1`,
  );

  // Cancelling must leave the session alone, since the next step uses the same token.
  const kept = await ask("/password/confirm", { sessionToken, password: "", answer: "cancel" });
  expect(kept).toBe(`${home}?relayState=password-change&success=false`);
  const changed = await ask("/password/confirm", { sessionToken, password: "new one" });
  // Given a text, `toMatch` looks for it anywhere, so the token after it may be whatever it is.
  expect(changed).toMatch(`${home}?relayState=password-change&success=true&token=`);
  // The change of password ends the session it was made with; the app goes on with the token in
  // `changed`.
  expect(servers.findSession(sessionToken)).toBeUndefined();
  expect(tokenIn(await ask("/auth/login", { email, password: "new one" }))).not.toBe("");

  await ask("/auth/logout", { token: tokenIn(changed) });
  expect(servers.findSession(tokenIn(changed))).toBeUndefined();
});

test("leads back without a sign-in when the app offers a way to cancel", async () => {
  const page = await ask("/auth/login", { cancelRelayState: "cancelled-login" });
  expect(page).toContain(`href="${home}?relayState=cancelled-login"`);
});
