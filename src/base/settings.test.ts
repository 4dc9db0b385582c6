/*
 * Ties the package's version to `appVersion`: for "70.2" the package must say "70.2.0".
 */
import { expect, test } from "vitest";
import { version } from "../../package.json";
import { appVersion } from "./settings.ts";

test("the package has the number of the release", () => {
  const [major, minor, patch = 0] = appVersion.split("."); // npm wants all three
  expect(version).toBe(`${major}.${minor}.${patch}`);
});
