/*
 * Fails if a TypeScript source under `src` has `notBuilt(` followed by anything but a double
 * quote, such as a line break.
 */
import { readdirSync, readFileSync } from "node:fs";
import { expect, test } from "vitest";

test("a search for the calls finds every gap, whatever the formatter does to them", () => {
  const paths = readdirSync("src", { recursive: true, encoding: "utf8" });
  const hidden = paths
    .filter((path) => /\.tsx?$/.test(path))
    .filter((path) => /notBuilt\((?!")/.test(readFileSync(`src/${path}`, "utf8")));
  expect(hidden).toEqual([]);
});
