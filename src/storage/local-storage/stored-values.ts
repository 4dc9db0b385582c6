/*
 * Reads, writes and removes JSON values in localStorage, checking them against their schemas on
 * the way in and out. A misfit is reported but does not block the value, and storage failures are
 * reported instead of thrown. Everything passes through Stor_read, Stor_write and Stor_remove,
 * which the exported functions for token, customer, user and server preferences bind to a key and
 * schema. Details of a report go through one function that keeps the access token out.
 */
import * as v from "valibot";
import type { ServerPrefs } from "../../base/config/server-prefs.ts";
import { err } from "../../base/log/crash-report.ts";
import type { Extra } from "../../base/log/tagged-error.ts";
import type { Customer, User } from "../../base/store/session-records.ts";
import type { localKeys } from "../stored-data.ts";
import { accessTokenSchema, customerSchema, serverPrefsSchema, userSchema } from "./schemas.ts";

type LocalKey = keyof typeof localKeys;
type Schema = v.GenericSchema<any, any>;

/** The stored value, or null. One that no longer fits its schema is reported and used. */
export function Stor_read<Value = any>(schema: Schema, key: LocalKey): Value | null {
  // Declared outside the try so that the catch can report the text that did not parse. It stays
  // null if getItem itself throws.
  let text: string | null = null;
  try {
    text = localStorage.getItem(key);
    // The word "undefined" counts as a missing value; parsing it would fail and draw a report.
    if (text === null || text === "undefined") return null;
    const value = parseStored(text);
    const validationErrors = complaints(schema, value);
    if (validationErrors) {
      report("Invalid data retrieved from localStorage", key, { value, validationErrors });
    }
    return value;
  } catch (error) {
    report(error, key, { str: text });
    return null;
  }
}

/** Never throws. A full storage keeps the former value. */
export function Stor_write(schema: Schema, key: LocalKey, value: unknown): void {
  try {
    // The schema describes the stored form: a Date of a server's answer is a text there.
    const text = JSON.stringify(value);
    // Checks what a later read will get, not the value in memory: a Date has become its ISO text
    // by then and fits a text field. Passing undefined removes the key but also draws a report, as
    // none of the schemas used here accepts it; Stor_remove clears the key without one.
    const validationErrors = complaints(schema, text === undefined ? undefined : JSON.parse(text));
    if (validationErrors) report("Invalid data saved to localStorage", key, { value, validationErrors });
    if (text === undefined) localStorage.removeItem(key);
    else localStorage.setItem(key, text);
  } catch (error) {
    // setItem leaves the former value in place when it throws. Other failures, such as a value
    // with a cycle that JSON.stringify refuses, are reported without key or value.
    if (isQuotaFailure(error)) report("localStorage quota exceeded", key, { value });
    else err(error);
  }
}

export function Stor_remove(key: LocalKey): void {
  try {
    localStorage.removeItem(key);
  } catch (error) {
    report(error, key, {});
  }
}

/**
 * The type argument is only a promise to the compiler: a misfit is returned under the same type,
 * so callers can meet fields that are missing or of another kind.
 */
export const Stor_accessTokenRead = () => Stor_read<string>(accessTokenSchema, "accessToken");
export const Stor_accessTokenWrite = (token: string | null | undefined) =>
  Stor_write(accessTokenSchema, "accessToken", token);
export const Stor_accessTokenRemove = () => Stor_remove("accessToken");

export const Stor_customerRead = () => Stor_read<Customer>(customerSchema, "customer");
export const Stor_customerWrite = (customer: Customer | null | undefined) =>
  Stor_write(customerSchema, "customer", customer);
export const Stor_customerRemove = () => Stor_remove("customer");

export const Stor_userRead = () => Stor_read<User>(userSchema, "user");
export const Stor_userWrite = (user: User | null | undefined) => Stor_write(userSchema, "user", user);
export const Stor_userRemove = () => Stor_remove("user");

export const Stor_serverPrefsRead = () => Stor_read<ServerPrefs>(serverPrefsSchema, "serverPrefs");
export const Stor_serverPrefsWrite = (prefs: ServerPrefs) =>
  Stor_write(serverPrefsSchema, "serverPrefs", prefs);

/** The platform's own failure quotes the text, which may hold a token. */
export function parseStored(text: string): any {
  try {
    return JSON.parse(text);
  } catch {
    // The caught error is dropped on purpose, not attached as a cause, since its message would
    // carry the text into the report.
    throw new Error("The text stored in localStorage is not JSON");
  }
}

/** Where the stored value fails, without the value itself: it may be a secret. */
function complaints(
  schema: Schema,
  value: unknown,
): { path: string | null; expected: string | null }[] | null {
  const result = v.safeParse(schema, value);
  if (result.success) return null;
  // Only path and expected are taken, because an issue also carries the input. A misfit of the
  // whole value, such as a token that is no text, has no path and gives null.
  return result.issues.map((issue) => ({ path: v.getDotPath(issue), expected: issue.expected }));
}

function report(error: unknown, key: string, extra: Extra): void {
  // value and str are the two fields that can hold the stored content. For the access token they
  // are left out, while validationErrors stays. New fields with content must be removed here too.
  const { value: _value, str: _text, ...harmless } = extra;
  err(error, { extra: { localStorageKey: key, ...(key === "accessToken" ? harmless : extra) } });
}

function isQuotaFailure(error: unknown): boolean {
  // Anything can be thrown, even null, and taking fields from null would throw out of the catch in
  // Stor_write.
  const { code, name, number } = (error ?? {}) as { code?: unknown; name?: unknown; number?: unknown };
  // The text of a DOMException begins with its name, as in "QuotaExceededError: full", so
  // searching it finds the name.
  const text = String(error);
  return (
    text.includes("QuotaExceededError") ||
    text.includes("QUOTA_EXCEEDED_ERR") ||
    code === 22 ||
    name === "NS_ERROR_DOM_QUOTA_REACHED" ||
    number === -2147024882
  );
}
