import { Util_isNil } from "./functions.ts";
import { Util_has } from "./objects.ts";

/** A placeholder failure. */
export const Util_noOpError = new Error("Unexpected Error (NoOp)");

/** An Error for whatever was thrown. */
export function Util_normaliseError(thrown: unknown): Error {
  if (Util_isNil(thrown)) return new Error("Unknown error");
  if (thrown instanceof Error) return thrown;
  return new Error(typeof thrown === "string" ? thrown : jsonText(thrown));
}

/** The value's `message` where it has one, else the value itself. */
export function Util_errorMessage(value: unknown): unknown {
  return Util_has(value, "message") ? value.message : value;
}

/** Closes a switch over a closed set of values: the compiler names each that has no case. */
export function Util_unreachable<Value>(
  _value: [Value] extends [never] ? Value : "has no case in the switch above",
): null {
  return null;
}

export function Util_unexpected(value: unknown, prefix = "Unexpected object:"): never {
  throw new Error(`${prefix} ${String(value)}`);
}

function jsonText(value: unknown): string {
  try {
    return JSON.stringify(value) ?? String(value);
  } catch {
    return String(value); // it refers to itself, or holds what JSON has no form for
  }
}
