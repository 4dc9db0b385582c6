import { expect, test } from "vitest";
import { version } from "../../package.json";
import { appVersion } from "./settings.ts";

test("the package has the number of the release", () => {
  expect(version).toBe(`${appVersion}.0`);
});
