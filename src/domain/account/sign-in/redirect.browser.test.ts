/*
 * Runs redirects from the sign-on server through admission and through what follows it, against
 * the browser's own databases. Admission is tried with marks of different ages, with another
 * server and with a repeated token. The last test skips admission and follows redirects directly,
 * to see which of them end a held session.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { acme, ann, openDatabases, setSignIn } from "../../../../test/signed-in-device.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import { Util_minute } from "../../../base/util/time.ts";
import { rememberServer } from "../../../session/known-servers.ts";
import { DeviceDB_lookup } from "../../../storage/device-db/device-db.ts";
import { holdSession } from "../../../sync/session.ts";
import { admitRedirect, followRedirect } from "./redirect.ts";

beforeAll(openDatabases);
beforeEach(async () => {
  setSignIn({ status: "logged-out" }, {}, { customer: acme, user: ann });
  await rememberServer(acme);
});

/**
 * takeToken refuses a token that it has seen, so each login gets a new one.
 */
let tokens = 0;
const login = (serverURL = acme.domainName) => {
  tokens += 1;
  return { relayState: "login", token: `token ${tokens}`, customerId: String(acme.id), serverURL };
};

// Marks count for 15 minutes: one of 1 minute is good, one of 20 is not. The old one is refused
// only because a user is still stored; with none, the matching server would be enough.
test.each([
  { from: "the page that was just opened", minutes: 1, admitted: true },
  { from: "a page that was left long ago", minutes: 20, admitted: false },
  { from: "an unknown server, when the person wants it", minutes: 1, to: "new", moves: true, admitted: true },
  { from: "an unknown server, when they don't", minutes: 1, to: "new", moves: false, admitted: false },
])("a sign-in from $from", async ({ minutes, to, moves, admitted }) => {
  await DeviceDB_lookup("awaitsLogin").set(new Date(Date.now() - minutes * Util_minute));
  const confirmMove = vi.fn(async () => moves!);
  expect(await admitRedirect(login(to), { confirmMove })).toBe(admitted);
  expect(confirmMove.mock.calls).toEqual(to ? [[acme.domainName, to]] : []);
});

test("each token counts once", async () => {
  const redirect = login();
  for (const admitted of [true, false]) {
    // The first round uses up the mark. Without a new one, the second refusal would not show that
    // the token caused it.
    await DeviceDB_lookup("awaitsLogin").set(new Date());
    expect(await admitRedirect(redirect)).toBe(admitted);
  }
});

test("work under way goes on after a change of the password, but never after a new sign-in", async () => {
  setSignIn({ status: "complete" }, { accessToken: "first", customer: acme, user: ann });
  const session = holdSession();
  for (const token of ["second", "third"]) {
    await followRedirect({ relayState: "password-change", success: "true", token });
  }
  expect([DS_getData().accessToken, session.isCurrent()]).toEqual(["third", true]);
  // takeLogin also requires the name and slug, which login() leaves out because admission doesn't
  // read them.
  await followRedirect({ ...login(), customerName: acme.name, customerSlug: "acme" });
  expect(session.isCurrent()).toBe(false);
});
