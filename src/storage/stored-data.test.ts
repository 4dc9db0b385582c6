/*
 * Reads the sources under `src` as text and checks that the keys they write to local storage are
 * listed in `localKeys`.
 */
import { readdirSync, readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { localKeys } from "./stored-data.ts";

test("whoever writes to local storage has said that a sign-out may empty it", () => {
  const files = readdirSync("src", { recursive: true, encoding: "utf8" });
  const code = files
    .filter((name) => /(?<!\.test)\.tsx?$/.test(name))
    .map((name) => readFileSync(`src/${name}`, "utf8"));
  // Only double-quoted literal keys match: `localStorage.setItem("env"` yields `env`.
  const written = code.flatMap((text) => [...text.matchAll(/localStorage\.setItem\(\s*"([^"]+)"/g)]);
  const unknown = written.map(([, key]) => key!).filter((key) => !(key in localKeys));
  // Without any match the check below would pass on an empty list.
  expect(written).not.toEqual([]);
  expect(unknown).toEqual([]);
});
