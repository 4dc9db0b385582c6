import { tmpdir } from "node:os";
import { join } from "node:path";
import { defineConfig } from "@playwright/test";
import { chromiumLaunch } from "./tools/chromium.ts";

// A run clears its folder as it starts: with one of its own, several can go on side by side. Workers inherit it.
process.env.TEST_RESULTS ??= join(tmpdir(), `quelby-test-results-${process.pid}`);

export default defineConfig({
  testDir: "e2e",
  testMatch: "**/*.e2e.ts",
  outputDir: process.env.TEST_RESULTS,
  globalSetup: "./e2e/serve.ts",
  fullyParallel: true,
  workers: process.env.CI ? 4 : undefined,
  retries: process.env.CI ? 1 : 0, // the report names the tests that needed it: mend them
  reporter: process.env.CI ? "line" : "list",
  timeout: 90_000,
  expect: { timeout: 30_000 }, // for a busy machine
  use: { launchOptions: chromiumLaunch(), viewport: { width: 390, height: 844 }, locale: "en-GB" },
});
