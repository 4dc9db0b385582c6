/*
 * Checks how log records get their route, lose their secrets and reach the functions that keep and
 * report them. The two tables call the text helpers directly, while the later tests work through
 * loggers, with mocks or a collecting array at the far end. The console is silenced for the whole
 * run, and the address is put back at the end. What a test puts in the store is not taken back, so
 * later tests start with it.
 */
import { afterAll, expect, test, vi } from "vitest";
import { DS_setData } from "../store/data-store.ts";
import { createLogger, keepLogRecords } from "./create-logger.ts";
import { Logg_hashPath } from "./hash-path.ts";
import { ClientLogger, type LogRecord, QuietClientLogger } from "./logger.ts";
import { withoutSecrets } from "./secrets.ts";
import { TaggedError } from "./tagged-error.ts";

for (const channel of ["log", "error", "info", "warn"] as const) {
  vi.spyOn(console, channel).mockImplementation(() => {});
}

const ownAddress = location.href;
afterAll(() => history.replaceState(null, "", ownAddress));

// In the last two addresses the "#" follows the query, so there is no "/#/" to replace: what comes
// after it stays a fragment and is left out.
test.each([
  ["/#/todo?_k=z&b=2&a=1", "/todo?a=1&b=2"],
  ["/#/todo?_k=z", "/todo"],
  ["/?relayState=login&token=T&customerId=5", "/?customerId=5&relayState=login"],
  ["/app?b=1#/todo?a=1", "/app?b=1"],
  ["/?password=P&sessionToken=T#/todo", "/"],
])("the address %s is logged as %s", (address, logged) => {
  expect(Logg_hashPath(`https://app.example${address}`)).toBe(logged);
});

// In the third text a space parts "?" from "token=", so it is not taken for part of an address.
test.each([
  ["quelby://callback?token=T&customerId=5&password=P", "quelby://callback?customerId=5"],
  ['No answer from "/a?b=1&sessionToken=T&password=P&c=2"?', 'No answer from "/a?b=1&c=2"?'],
  ["no address? token=T", "no address? token=T"],
  ["Bearer present-token was refused", "Bearer  was refused"],
])("%s loses its secrets", (text, clean) => {
  DS_setData("LoggedInAlready", () => ({ accessToken: "present-token" }));
  expect(withoutSecrets(text)).toBe(clean);
});

test("a log group's lines are kept unless the server has switched that off", () => {
  const kept: LogRecord[] = [];
  keepLogRecords((record) => kept.push(record));
  history.replaceState(null, "", "/#/todo?_k=z&b=2&a=1");
  createLogger("Test");
  DS_setData("ServerPreferencesFetched", () => ({ serverPrefs: { sendLogs: { disabled: true } } }));
  // Neither this line nor the logger's own "started" may show up in `kept`.
  createLogger("Unwanted").error("x");

  expect(kept).toEqual([
    {
      logLevel: "log",
      logGroupId: expect.stringMatching(/^[0-9a-f-]{36}$/),
      logGroupName: "Test",
      timestamp: expect.any(Date),
      timeDiff: expect.any(Number),
      message: "started",
      extra: undefined,
      tags: undefined,
      hashpath: "/todo?a=1&b=2",
    },
  ]);
});

test("an error is reported with its record, and given back", () => {
  const saveLog = vi.fn();
  const reportError = vi.fn();
  const logger = new ClientLogger({ logGroupName: "Test", saveLog, reportError });
  const error = new TaggedError("x", { key: "error's" });
  expect(logger.error(error, { key: "caller's", href: "/?token=T" })).toBe(error);
  // What is not an error becomes one, with its JSON as the message.
  expect(logger.error({ a: 1 })).toEqual(new Error('{"a":1}'));

  // The constructor saved "started" as call 0, so call 1 is the first error.
  const record = saveLog.mock.calls[1]![0];
  expect(record).toMatchObject({
    logLevel: "error",
    message: "x",
    extra: { key: "error's" },
    hashpath: null,
  });
  expect(reportError).toHaveBeenNthCalledWith(
    1,
    error,
    { key: "error's", href: "/?token=T", log: record },
    { logGroupName: "Test" },
  );
});

test("no logger throws to its caller", () => {
  const full = new Error("full");
  const reportError = vi.fn();
  const saveLog = () => {
    throw full;
  };
  const logger = new ClientLogger({ logGroupName: "Test", saveLog, reportError });
  // The constructor's "started" has already failed to be saved and was reported. Those calls must
  // not count below.
  reportError.mockClear();
  logger.warn("careful");
  // The warning could not be kept, and neither could the record of that failure.
  expect(reportError.mock.calls.map(([error]) => error)).toEqual([full, full]);
  expect(new QuietClientLogger().error("x")).toEqual(new Error("x"));
});
