/*
 * Tests the client with a replaced `send`, so that no request leaves the machine and a test can
 * look at what would have been sent. The token and the customer come from the real store, which is
 * filled anew before each test. `clientWith` makes a client with one fixed answer and returns it
 * together with its mocks. The tests cover addresses, headers, logging, failures before and after
 * sending, what an error report contains, and how times in a reply are read.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { DS_initialData } from "../base/store/app-data.ts";
import { DS_setData } from "../base/store/data-store.ts";
import { DS_getData } from "../base/store/get-data.ts";
import type { exchange, WebAnswer } from "./exchange.ts";
import { Serv_createHttpClient } from "./http-client.ts";
import { HttpError } from "./http-error.ts";
import { ApiService } from "./operations.ts";
import type { ClientOptions, RequestArgs } from "./request.ts";

const acme = { id: 7, name: "Acme", domainName: "acme.example", slug: "acme" };

// Some tests sign out, drop the customer or load feature flags. Starting from the initial data
// keeps such changes from reaching the next test.
beforeEach(() => {
  DS_setData("LoggedInAlready", () => ({
    ...DS_initialData(),
    accessToken: "T",
    customer: acme,
    auth: { status: "complete" },
  }));
});

/** A client whose server gives the same answer each time. */
function clientWith(answer: WebAnswer | Error, options: ClientOptions = {}) {
  // An `Error` given as the answer is thrown, as `exchange` does when no answer came.
  const send = vi.fn<typeof exchange>(async () => {
    if (answer instanceof Error) throw answer;
    return answer;
  });
  const reportError = vi.fn();
  const endRefusedSession = vi.fn();
  const request = Serv_createHttpClient(options, { send, reportError, endRefusedSession });
  // The arguments of the latest request. It is a function because nothing has been sent yet when
  // the client is made, and it fails if nothing ever was.
  const sent = () => send.mock.calls.at(-1)![0];
  return { request, send, sent, reportError, endRefusedSession };
}

/**
 * An answer with only the parts the client looks at filled in; `ok` follows from the status, so
 * 200 is a success and 400 a refusal.
 */
const answered = (status: number, text = ""): WebAnswer => ({
  ok: status < 300,
  status,
  statusText: "",
  text,
  headers: {},
});
const ok = (text?: string) => answered(200, text);
/**
 * The route has exactly one param, `id`, so tests that leave it out or add another would fail
 * before sending.
 */
const action = { method: "PATCH", pattern: "/api/actions/:id" } as const;

test.each<[string, RequestArgs, string]>([
  ["path values", { params: { id: 7 } }, "/api/actions/7"],
  ["a path value that would change the route", { params: { id: "a/b?c" } }, "/api/actions/a%2Fb%3Fc"],
  ["lists repeat their name", { params: { id: 1 }, query: { a: [1, 2] } }, "/api/actions/1?a=1&a=2"],
  [
    "dates, and values to escape",
    { params: { id: 1 }, query: { at: new Date(0), q: "a b&c" } },
    "/api/actions/1?at=1970-01-01T00%3A00%3A00.000Z&q=a%20b%26c",
  ],
  ["absent values", { params: { id: 1 }, query: { a: undefined, b: null } }, "/api/actions/1"],
])("address: %s", async (_name, args, path) => {
  const { request, sent } = clientWith(ok());
  await request(action, args);
  // The server part is made from the customer in the store, so only the path differs between rows.
  expect(sent().url).toBe(`https://acme.example${path}`);
});

test("sends the present sign-in, and given credentials in its place", async () => {
  const own = clientWith(ok());
  // The date is in the body to show that it travels as ISO text.
  await own.request(action, { params: { id: 1 }, body: { at: new Date(0) } });
  expect(own.sent()).toMatchObject({
    method: "PATCH",
    body: '{"at":"1970-01-01T00:00:00.000Z"}',
    headers: { Authorization: "Bearer T", "Content-Type": "application/json", "x-qel-customer-slug": "acme" },
  });

  // This customer has no slug, so the slug header must be missing altogether. The exact comparison
  // of the headers below checks that.
  const local = { id: -1, name: "local", domainName: "127.0.0.1" };
  // The store still holds token "T" and Acme here; both must give way to the options.
  const kept = clientWith(ok(), { accessToken: "kept", customer: local });
  await kept.request(action, { params: { id: 1 } });
  expect(kept.sent().url).toBe("http://127.0.0.1:1330/api/actions/1");
  expect(kept.sent().headers).toEqual({ Authorization: "Bearer kept", "Content-Type": "application/json" });
});

test("names the log group once the server takes logs", async () => {
  const logger = {
    logGroupId: "g1",
    logGroupName: "Sync",
    log: vi.fn(),
    info() {},
    warn() {},
    error: vi.fn(),
  };
  const { request, sent } = clientWith(ok(), { logger });
  await request(action, { params: { id: 1 } });
  expect(sent().headers).not.toHaveProperty("x-qel-log-group-id");
  // The same client is used before and after the flag is loaded, which shows that the flag is read
  // at each request and not when the client is made.
  DS_setData("FeatureFlagsLoaded", () => ({ featureFlags: ["logs/add"] }));
  await request(action, { params: { id: 1 } });
  expect(sent().headers).toMatchObject({ "x-qel-log-group-id": "g1", "x-qel-log-group-name": "Sync" });
  // Two requests were made, so the first two log lines belong to the first of them.
  expect(logger.log.mock.calls.map(([message]) => message).slice(0, 2)).toEqual([
    "http request sent",
    "http request success",
  ]);
});

// A row gives the state to arrange, the arguments and the message expected. These failures arise
// before `send` is called, yet have to go through the same reporting as a refusal.
test.each<[string, () => void, RequestArgs, string]>([
  [
    "signed out",
    () => DS_setData("LoginInvalid", () => ({ accessToken: null })),
    { params: { id: 1 } },
    "cannot use httpClient unless logged in",
  ],
  [
    "no customer, so no server",
    () => DS_setData("LoginInvalid", () => ({ customer: null })),
    { params: { id: 1 } },
    "There is no server without a customer",
  ],
  [
    "an unknown parameter",
    () => {},
    { params: { id: 1, x: 2 } },
    'Pattern "/api/actions/:id" does not contain param "x"',
  ],
  [
    "a value with a colon",
    () => {},
    { params: { id: "a:b" } },
    "Failed to replace all params in pattern: /api/actions/a:b",
  ],
])("sends nothing and reports: %s", async (_name, arrange, args, message) => {
  // Runs after `beforeEach`, so it changes the signed-in state for this row only.
  arrange();
  const { request, send, reportError } = clientWith(ok());
  await expect(request(action, args)).rejects.toThrow(message);
  expect(send).not.toHaveBeenCalled();
  expect(reportError).toHaveBeenCalledOnce();
});

test("a report about a failed request leaves out its photo, and all of a long list", async () => {
  const { request, reportError } = clientWith(answered(500));
  // One character over the 1000 that a single text may have in a report.
  const photo = "A".repeat(1001);
  await expect(request(action, { params: { id: 1 }, body: { photo, name: "a.jpg" } })).rejects.toThrow();
  expect(reportError.mock.calls[0]![1].extra.requestArgs.body).toEqual({
    photo: "1001 characters",
    name: "a.jpg",
  });
  // As JSON this is 5001 digits, 5000 commas and 2 brackets, so 10003 characters, over the limit
  // of 10000. No single text in it is long, so only the limit for a whole argument can catch it.
  await expect(request(action, { params: { id: 1 }, body: Array(5001).fill(1) })).rejects.toThrow();
  expect(reportError.mock.calls[1]![1].extra.requestArgs).toEqual({
    params: { id: 1 },
    body: "10003 characters",
  });
});

test.each([
  ["the server's message", answered(400, '{"message":"Server says no"}'), "Server says no", 400, 1],
  ["a text that is not JSON", answered(500, "Broken"), "Broken", 500, 1],
  ["no answer", new HttpError("No answer"), "No answer", undefined, 1],
  [
    "an expected refusal",
    answered(409, '{"message":"Report has been cancelled"}'),
    "Report has been cancelled",
    409,
    0,
  ],
])("a failure with %s", async (_name, answer, message, status, reports) => {
  // The last column of a row is the number of reports expected: an expected refusal still rejects
  // but is not reported.
  const { request, reportError, endRefusedSession } = clientWith(answer);
  await expect(request(action, { params: { id: 1 } })).rejects.toMatchObject({
    name: "HttpError",
    message,
    status,
  });
  expect(reportError).toHaveBeenCalledTimes(reports);
  // None of these failures is about the token, so the session must be left alone.
  expect(endRefusedSession).not.toHaveBeenCalled();
});

test("a refused token is handed on with the refusal", async () => {
  const { request, endRefusedSession } = clientWith(
    answered(401, '{"message":"[ERR 000001] User is not logged in"}'),
  );
  await expect(request(action, { params: { id: 1 } })).rejects.toMatchObject({ status: 401 });
  expect(endRefusedSession).toHaveBeenCalledWith("T");
  // The client itself does not sign out. It only passes the token to `endRefusedSession`, which is
  // a mock here, so the store is unchanged.
  expect(DS_getData().accessToken).toBe("T");
});

// Goes through `ApiService`, because it is the operation that names the fields to keep as text.
test("times become dates, but what people write stays text", async () => {
  // The same time is used for both fields, so only the field's name can explain why one stays text
  // and the other becomes a date.
  const time = "2026-01-01T00:00:00.000Z";
  const reply = JSON.stringify({ timeline: [{ comment: { text: time, createdAt: time } }] });
  const api = ApiService(clientWith(ok(reply)).request);
  expect(await api.getCommentTimeline("p", 2, true)).toEqual({
    timeline: [{ comment: { text: time, createdAt: new Date(time) } }],
  });
});
