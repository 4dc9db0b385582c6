/*
 * Checks the reading, writing and migration of stored values against a real browser's
 * localStorage. Failures are observed through a spy on console.error, where the reports end up, so
 * the tests can count them and look into their contents. Storage, spy and the resync flag are
 * shared by the tests and reset before each one.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { DS_setData } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Stor_migrate } from "./migrate.ts";
import {
  Stor_accessTokenRead,
  Stor_accessTokenWrite,
  Stor_customerRead,
  Stor_customerWrite,
  Stor_userRead,
  Stor_userWrite,
} from "./stored-values.ts";

/**
 * Stays in place for the whole run: mockClear forgets the calls but keeps the silent
 * implementation.
 */
const reports = vi.spyOn(console, "error").mockImplementation(() => {});

beforeEach(() => {
  localStorage.clear();
  reports.mockClear();
  // The last migration step raises this flag in a store that outlives a test, so without the reset
  // a later case would see the result of an earlier one.
  DS_setData("RsyncTriggered", () => ({ shouldResync: false }));
});

const customer = { id: 7, name: "Acme", domainName: "acme" };

function stored(): Record<string, unknown> {
  return Object.fromEntries(Object.entries({ ...localStorage }));
}

test("a value that no longer fits is reported and used", () => {
  localStorage.setItem("customer", JSON.stringify({ ...customer, plan: "old" }));
  expect(Stor_customerRead()).toEqual({ ...customer, plan: "old" });
  // The customer schema is strict, so the extra key itself is the complaint: path "plan", expected
  // "never". The value still comes back whole.
  expect(reports).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ message: "Invalid data retrieved from localStorage" }),
    {
      extra: {
        localStorageKey: "customer",
        value: { ...customer, plan: "old" },
        validationErrors: [{ path: "plan", expected: "never" }],
      },
    },
  );
});

test("what was written is read back, and a missing value as none, without a report", () => {
  const user = { id: 1, lastSync: new Date(0) as any };
  Stor_userWrite(user);
  Stor_customerWrite(customer);
  // The bare text "undefined" is not JSON. Stor_read has to catch it before parsing, or this would
  // count as a report.
  localStorage.setItem("accessToken", "undefined");
  expect([Stor_userRead(), Stor_customerRead(), Stor_accessTokenRead()]).toEqual([
    { id: 1, lastSync: "1970-01-01T00:00:00.000Z" },
    customer,
    null,
  ]);
  expect(reports).not.toHaveBeenCalled();
});

// Four failures are provoked in turn: writing an object as the token, reading that object back,
// reading text that is not JSON, and writing to a full storage.
test("the access token enters no report", () => {
  const secret = "s3cret";
  Stor_accessTokenWrite({ secret } as any);
  Stor_accessTokenRead();
  localStorage.setItem("accessToken", secret);
  Stor_accessTokenRead();
  // Only the next setItem fails, so the write below meets the full storage and later ones work
  // again.
  vi.spyOn(Storage.prototype, "setItem").mockImplementationOnce(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  Stor_accessTokenWrite(secret);

  expect(reports).toHaveBeenCalledTimes(4);
  expect(reports.mock.lastCall![0]).toMatchObject({ message: "localStorage quota exceeded" });
  // Both the error and its options are searched, as the token could slip into either.
  for (const [error, options] of reports.mock.calls) {
    expect(`${error} ${JSON.stringify(options)}`).not.toContain(secret);
  }
});

const oldUser = { id: 1, forename: "Ann", surname: "Lee", language: "de-DE", token: "x" };

// Each filled case has five keys, the fewest with which Stor_migrate runs its steps. "7.0" is not
// taken as an integer and counts as layout 0, so all steps run. Without a user, steps 1, 3 and 4
// throw, which makes the three failures.
test.each([
  { case: "a new installation", before: {}, after: { lStorageVersion: "7" }, failures: 0 },
  {
    case: "an up-to-date one",
    before: { lStorageVersion: "7", user: "{}", language: "a", b: "b", c: "c" },
    after: { lStorageVersion: "7", user: "{}", language: "a", b: "b", c: "c" },
    failures: 0,
  },
  {
    case: "one without a user",
    before: { lStorageVersion: "7.0", language: "a", hasSSOAccessToken: "b", c: "c", d: "d" },
    after: { lStorageVersion: "7", c: "c", d: "d" },
    failures: 3,
  },
])("$case is brought to the present layout", ({ before, after, failures }) => {
  Object.assign(localStorage, before);
  Stor_migrate();
  expect(stored()).toEqual(after);
  expect(reports).toHaveBeenCalledTimes(failures);
  // Step 7 raises the flag although earlier steps have failed, which shows that the steps fail
  // separately.
  expect(DS_getData().shouldResync).toBe(failures > 0);
});

// Layout 3 starts at step 4 and needs a customer already stored. Layout -2 runs every step and
// gets its customer from the user record, with the connection address as domainName.
test.each([
  { layout: "3", user: oldUser, address: null },
  {
    layout: "-2",
    user: { ...oldUser, routing: true, customer: { id: 7, name: "Acme" } },
    address: "acme",
  },
])("the sign-in of layout $layout survives", ({ layout, user, address }) => {
  Object.assign(localStorage, {
    lStorageVersion: layout,
    user: JSON.stringify(user),
    "mure.connectionAddress": JSON.stringify(address),
    language: "de",
    hasSSOAccessToken: "true",
  });
  if (!address) Stor_customerWrite(customer);
  Stor_migrate();

  // The token is stored as JSON, hence the inner quotes.
  expect(localStorage.getItem("accessToken")).toBe('"x"');
  expect(Stor_customerRead()).toEqual(customer);
  expect(Stor_userRead()).toEqual({
    id: 1,
    name: "Ann Lee",
    nickname: "Ann",
    language: "de-DE",
    locale: "de-DE",
    createdAt: expect.any(String),
    activatedAt: expect.any(String),
    isLegacy: true,
  });
  expect(reports).not.toHaveBeenCalled();
});
