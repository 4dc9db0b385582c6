import { vi } from "vitest";

/** Repeats a check until it passes; the machine may be busy with other tests. */
export function patiently<Result>(check: () => Result | Promise<Result>): Promise<Result> {
  return vi.waitFor(check, 10_000);
}
