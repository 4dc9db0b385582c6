/*
 * Restores the sign-in from different remains of an earlier one and checks the outcome in the
 * store and in local storage. The table varies what is remembered, the state before the start and
 * the page's address. The tests after it vary the device's own mark of who is signed in, which
 * decides whether the remembered sign-in counts. Store, local storage and device database are
 * shared, so the tests set up what they rely on before they call `Auth_restoreStoredLogin`.
 */
import { beforeAll, expect, test } from "vitest";
import { acme, ann, ben, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { Serv_endRefusedSession } from "../../api/refused-session.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import type { AuthState, AuthStatus } from "../../base/store/session-records.ts";
import { keptCredentials } from "../../session/kept-credentials.ts";
import { keepToken } from "../../session/kept-token.ts";
import { rememberServer } from "../../session/known-servers.ts";
import { markSignedIn, markSignedOut, readDataOwner } from "../../session/sign-in-mark.ts";
import { DeviceDB_lookup, recentUsers, uploads } from "../../storage/device-db/device-db.ts";
import { IDB_lastUpdateName } from "../../storage/legacy-db/schema.ts";
import { Stor_serverPrefsRead, Stor_serverPrefsWrite } from "../../storage/local-storage/stored-values.ts";
import { Auth_restoreStoredLogin } from "./restore.ts";
import { forgetUnusedToken } from "./sync/device-data/saved-copies.ts";

beforeAll(openDatabases);

const page = "https://app.example/";
/**
 * `relayState` makes the restore treat the address as a redirect at all. `%20` has to arrive as a
 * space, so the customer's name is expected as "A B".
 */
const login = `${page}?relayState=login&token=new&customerId=7&customerName=A%20B&customerSlug=s&serverURL=host#/`;
const whole = { accessToken: "old", customer: acme, user: ann };
const ended = { customer: acme, user: ann };
const pendingFor = (email: string): AuthState => ({ status: "pending-automatic-login", email });

/**
 * `token` is what the store holds after the start, `keeps` how many of the three entries local
 * storage still has. An automatic login for somebody else returns before the store is filled,
 * which gives null and 3; a token alone is dropped as invalid, which gives null and 0.
 */
const cases: {
  name: string;
  remembered: object;
  before?: AuthState;
  address?: string;
  opened?: boolean;
  status: AuthStatus;
  token: string | null;
  keeps: number;
}[] = [
  { name: "a whole sign-in", remembered: whole, status: "complete", token: "old", keeps: 3 },
  {
    name: "an automatic login for the same person",
    remembered: whole,
    before: pendingFor(ann.email!),
    status: "complete",
    token: "old",
    keeps: 3,
  },
  {
    name: "an automatic login for somebody else",
    remembered: whole,
    before: pendingFor("ben@acme.example"),
    status: "pending-automatic-login",
    token: null,
    keeps: 3,
  },
  { name: "an ended session", remembered: ended, status: "logged-out", token: null, keeps: 2 },
  { name: "nothing", remembered: {}, status: "ready", token: null, keeps: 0 },
  { name: "a token alone", remembered: { accessToken: "old" }, status: "ready", token: null, keeps: 0 },
  { name: "a person alone", remembered: { user: ann }, status: "ready", token: null, keeps: 0 },
  {
    name: "nothing, and a login redirect",
    remembered: {},
    address: login,
    status: "pending-sync",
    token: "new",
    keeps: 0,
  },
  {
    name: "an ended session, and a login redirect from the page that the app opened",
    remembered: ended,
    address: login,
    opened: true,
    status: "pending-sync",
    token: "new",
    keeps: 2,
  },
  {
    name: "an ended session, and a login redirect from elsewhere",
    remembered: ended,
    address: login,
    status: "logged-out",
    token: null,
    keeps: 2,
  },
  {
    name: "nothing, and a login redirect that leads a known customer to another server",
    remembered: {},
    address: login.replace("serverURL=host", "serverURL=evil"),
    status: "ready",
    token: null,
    keeps: 0,
  },
  {
    name: "a whole sign-in, and a login redirect",
    remembered: whole,
    address: login,
    opened: true,
    status: "complete",
    token: "old",
    keeps: 3,
  },
  {
    name: "nothing, and a login redirect without its customer",
    remembered: {},
    address: login.replace("customerSlug=s", ""),
    status: "failure",
    token: null,
    keeps: 0,
  },
];

test.each(cases)("starts with $name", async ({ remembered, before, address = page, opened, ...expected }) => {
  setSignIn(before ?? { status: "ready" }, {}, remembered);
  await rememberServer({ ...acme, domainName: "host" });
  // With an ended session remembered, the redirect is followed if the app opened the login page,
  // and ignored otherwise. Null undoes the date that an earlier case may have left.
  await DeviceDB_lookup("awaitsLogin").set(opened ? new Date() : null);
  // The login cases share the token "new", so its use in an earlier case must not stay on the
  // list.
  await DeviceDB_lookup("usedTokens").set([]);
  await Auth_restoreStoredLogin(address);
  const { auth, accessToken, customer } = DS_getData();
  const keeps = ["accessToken", "customer", "user"].filter((key) => localStorage.getItem(key)).length;
  expect({ status: auth.status, token: accessToken, keeps }).toEqual({
    status: expected.status,
    token: expected.token,
    keeps: expected.keeps,
  });
  if (accessToken === "new") {
    expect(customer).toEqual({ id: 7, name: "A B", domainName: "host", slug: "s" });
  }
});

// Local storage remembers Ann in all three rows; the mark alone changes. Where it doesn't name
// her, local storage is emptied before the sign-in is read, so the last update goes from "7" to
// null and the status stays "ready".
test.each([
  ["that it holds the data of", () => markSignedIn(ann, acme), "complete", "7"],
  ["whose data was wiped", markSignedOut, "ready", null],
  ["whose data somebody else's has replaced", () => markSignedIn(ben, acme), "ready", null],
])("a device that ended suddenly and remembers a sign-in %s", async (_whose, mark, status, lastUpdate) => {
  setSignIn({ status: "ready" }, {}, whole);
  localStorage.setItem(IDB_lastUpdateName, "7");
  await mark();
  await Auth_restoreStoredLogin(page);
  expect([DS_getData().auth.status, localStorage.getItem(IDB_lastUpdateName)]).toEqual([status, lastUpdate]);
});

test("the sent files of somebody whose sign-out was cut off leave the device, too", async () => {
  const file = { user: ann.id, customer: acme.id, status: "Uploaded", canBeDeletedWhenDone: false };
  await uploads().put({ ...file, fileUploadData: { fileId: "sent", fileSizeInBytes: 1 } } as any, "sent");
  setSignIn({ status: "ready" }, {}, whole);
  await markSignedOut();
  await Auth_restoreStoredLogin(page);
  // The restore doesn't wait for the release of the files, so the count is polled.
  await expect.poll(() => uploads().count()).toBe(0);
});

test("a device that was signed in before there were marks gets one", async () => {
  // Without this record the device counts as unmarked, and the restore writes a mark from local
  // storage before it compares the two. Otherwise the sign-in would be taken for one whose data
  // was wiped.
  await recentUsers().db.table("deviceLookup").delete("signedIn");
  setSignIn({ status: "ready" }, {}, whole);
  await Auth_restoreStoredLogin(page);
  expect(DS_getData().auth.status).toBe("complete");
  expect(await readDataOwner()).toMatchObject({ user: { id: ann.id }, customer: acme });
});

test("a sign-in that had not reached local storage goes on, until its session ends", async () => {
  setSignIn({ status: "complete" }, { accessToken: "T", customer: acme, user: ann });
  Stor_serverPrefsWrite({ location: { single: true } });
  await markSignedIn(ann, acme);
  await keepToken("T");
  await forgetUnusedToken({ userId: ann.id, customerId: acme.id });
  // An empty local storage leaves the restore to rebuild the sign-in from what the device's own
  // database kept.
  const startAfresh = async () => {
    localStorage.clear();
    setSignIn({ status: "ready" });
    await Auth_restoreStoredLogin(page);
    return DS_getData();
  };
  expect(await startAfresh()).toMatchObject({ auth: { status: "complete" }, accessToken: "T", user: ann });
  expect(Stor_serverPrefsRead()).toEqual({ location: { single: true } });

  Serv_endRefusedSession("T");
  // The kept token goes in the background. A start before that could still find it, so the test
  // waits until no owner is left.
  await expect.poll(() => keptCredentials.owners()).toEqual([]);
  expect((await startAfresh()).auth.status).toBe("ready");
});
