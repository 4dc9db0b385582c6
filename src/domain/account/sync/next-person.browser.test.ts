/*
 * Checks that a request which the server leaves unanswered does not hold up the sync of the person
 * who signs in next. The fake server puts what it gets into `sent`, and requests are told apart by
 * their bearer token, which `signIn` makes from the person's name. A case starts a sync as Ann,
 * starts the same one as Ben while hers still hangs, and only then answers hers.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { type FakeRequest, fakeRequests } from "../../../../test/fake-requests.ts";
import { acme, ann, ben, openDatabases, setSignIn } from "../../../../test/signed-in-device.ts";
import { pingPatience } from "../../../api/silence.ts";
import { Bus } from "../../../base/bus.ts";
import { fakeShell } from "../../../base/device/fake-shell.ts";
import { developmentEnv } from "../../../base/env.ts";
import type { User } from "../../../base/store/session-records.ts";
import { Util_minute } from "../../../base/util/time.ts";
import { IDB_currentLegacyStore } from "../../../storage/legacy-db/legacy-store.ts";
import { flowReports } from "../../../storage/main-db/main-db.ts";
import { Sync_stop } from "../../../sync/ask.ts";
import { Flow_sync } from "../../reports/flow-sync.ts";
import { Todo_sync } from "../../todo/sync.ts";
import { Sync_initialise } from "../sync-task.ts";

let sent: FakeRequest[];

const bus = new Bus({
  singleHandlerPerType: true,
  singleTaskOfTypeInQueue: true,
  defaultTimeout: 60_000,
  log: () => {},
  reportError: () => {},
});

beforeAll(async () => {
  globalThis.ENV = { ...developmentEnv, locationPreferenceOverride: "single" };
  vi.stubGlobal("deviceShell", fakeShell("Android").shell);
  // The callback looks up `sent` when a request comes in, so it fills the fresh array that
  // `beforeEach` has set for the running test.
  fakeRequests((request) => sent.push(request));
  pingPatience.silence = Util_minute; // the next person would get their turn as soon as a ping is given up
  await openDatabases();
  await import("./master.ts"); // the sync loads it after its ping
  Sync_initialise(IDB_currentLegacyStore!, bus);
  Sync_stop();
  bus.registerHandler("todo_sync", () => Todo_sync());
});
afterAll(() => vi.unstubAllGlobals());
beforeEach(() => {
  sent = [];
});

const signIn = (user: User) =>
  setSignIn({ status: "complete" }, { accessToken: user.name, customer: acme, user });
const requestsOf = ({ name }: User) => sent.filter(({ token }) => token === `Bearer ${name}`);

test.each<[string, () => Promise<void>]>([
  ["shared reports", Flow_sync],
  ["the regular sync", () => bus.addTask("sync", "test")],
  ["the to-do list", () => bus.addTask("todo_sync", "test")],
])("a request that is never answered does not keep %s from the next person", async (_, sync) => {
  signIn(ann);
  // Not awaited: her request gets no answer yet, so waiting here would keep the test from ever
  // signing Ben in.
  void sync();
  await expect.poll(() => requestsOf(ann)).toHaveLength(1);
  signIn(ben);
  void sync();
  await expect.poll(() => requestsOf(ben)).toHaveLength(1);

  requestsOf(ann)[0]!.answer(); // late: what she began must not go on as his
  for (let read = 0; read < 20; read++) await flowReports().count(); // it reads a few rows between its requests
  // Still one request each. A second one with Ann's token would mean that her sync went on, a
  // second one with Ben's that it went on in his name.
  expect([requestsOf(ann), requestsOf(ben)]).toMatchObject([{ length: 1 }, { length: 1 }]);
});
