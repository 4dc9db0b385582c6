import { defineConfig } from "@playwright/test";
import { chromiumLaunch } from "./tools/chromium.ts";

export default defineConfig({
  testDir: "e2e",
  testMatch: "**/*.e2e.ts",
  globalSetup: "./e2e/serve.ts",
  fullyParallel: true,
  workers: process.env.CI ? 4 : undefined,
  reporter: process.env.CI ? "line" : "list",
  timeout: 60_000,
  use: { launchOptions: chromiumLaunch(), viewport: { width: 390, height: 844 }, locale: "en-GB" },
});
