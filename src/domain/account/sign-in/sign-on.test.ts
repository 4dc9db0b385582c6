/*
 * Covers the way to the sign-on page and the reading of the address that comes back. The first
 * tests compare plain strings. The later ones drive Auth_openSignInPage with its page opening and
 * mark replaced: first with the real ping on a fake clock, then with scripted answers that show
 * the status at each pause.
 */
import { expect, test, vi } from "vitest";
import { DS_setData } from "../../../base/store/data-store.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import { Auth_openSignInPage } from "../single-sign-on.ts";
import { readRedirect } from "./redirect.ts";
import { redirectUri, signInPath } from "./sign-on-address.ts";

const start = "/auth/login?relayState=login&ignoreCookies=true";

// A password goes along only with an email, so the last case gives the bare path.
test.each<[Parameters<typeof signInPath>, string]>([
  [[], start],
  [["a b@c", null, "cancelled-login"], `${start}&email=a+b%40c&cancelRelayState=cancelled-login`],
  [["a@b", "p&w"], `${start}&email=a%40b&password=p%26w`],
  [[null, "secret"], start],
])("the sign-in page for %j", (wishes, path) => {
  expect(signInPath(...wishes)).toBe(path);
});

test("comes back to the page's origin, or through the app's own link", () => {
  const page = { hostname: "app.example", origin: "https://app.example:8443" } as Location;
  expect(redirectUri(undefined, page)).toBe("https://app.example:8443");
  expect(redirectUri({} as any, page)).toBe("quelby://callback");
  expect(redirectUri(undefined, { hostname: "", origin: "null" } as Location)).toBe("quelby://callback");
});

// The fragment is cut off before the query is read. Of two equal keys the last wins, a key without
// "=" gives undefined, and a value ends at its own "=".
test.each([
  ["https://a/?serverURL=host#/", { serverURL: "host" }],
  ["quelby://callback?token=a%20b&token=c&x", { token: "c", x: undefined }],
  ["https://a/?token=t=u", { token: "t" }],
])("reads %s", (address, expected) => {
  expect(readRedirect(address)).toEqual(expected);
});

// A lost first answer needs a second ping by second 16, which takes 1 second more. In the other
// cases later pings can't have answered by then, so the first one's late answer must count: at 40
// seconds, or at 15.2.
test.each([
  { answer: "is lost", first: 120, later: 1, opens: 17 },
  { answer: "comes late", first: 40, later: 40, opens: 40 },
  { answer: "comes just before the next one goes out", first: 15.2, later: 120, opens: 16 },
])("the sign-in page opens when the answer to a ping $answer", async ({ first, later, opens }) => {
  vi.useFakeTimers();
  const ping = vi.fn<typeof fetch>((_, options) => {
    // The mock has already recorded the current call here, so a length of 1 means the first ping.
    const seconds = ping.mock.calls.length === 1 ? first : later;
    return new Promise((resolve, reject) => {
      setTimeout(() => resolve(new Response("pong")), 1000 * seconds);
      options?.signal?.addEventListener("abort", () => reject(options.signal?.reason));
    });
  });
  vi.stubGlobal("fetch", ping);
  const open = vi.fn(async () => {});
  // Not awaited: it gets on only while the clock below is moved.
  void Auth_openSignInPage(null, null, null, { open, mark: async () => {} });
  await vi.advanceTimersByTimeAsync(1000 * opens);
  // The real clock and fetch come back before the check, so that a failure doesn't leave the fakes
  // to later tests.
  vi.useRealTimers();
  vi.unstubAllGlobals();
  expect(open).toHaveBeenCalledOnce();
});

test("asks again until the sign-on server answers, unless something else overtakes it", async () => {
  DS_setData("LoggedOut", () => ({ auth: { status: "ready" } }));
  const answers = vi.fn().mockResolvedValueOnce(false).mockResolvedValueOnce(false).mockResolvedValue(true);
  const open = vi.fn(async () => {});
  const statuses: string[] = [];
  // Takes no time, but notes the status that a person would see during each pause.
  const sleep = async () => void statuses.push(DS_getData().auth.status);
  const mark = async () => {};
  await Auth_openSignInPage("a@b", null, null, { answers, open, sleep, mark });
  expect(statuses).toEqual(["waiting-for-internet", "waiting-for-internet"]);
  expect(open).toHaveBeenCalledOnce();
  expect(DS_getData().auth.status).toBe("waiting-for-redirect");

  answers.mockResolvedValueOnce(false);
  // A redirect comes in during the pause. The next ping is answered, yet the changed state stops
  // the attempt before it opens the page a second time.
  const overtaken = async () =>
    DS_setData("LoginRedirectReceived", () => ({ auth: { status: "pending-sync" } }));
  await Auth_openSignInPage(null, null, null, { answers, open, sleep: overtaken, mark });
  expect(open).toHaveBeenCalledOnce();
  expect(DS_getData().auth.status).toBe("pending-sync");
});
