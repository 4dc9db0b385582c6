import { playwright } from "@vitest/browser-playwright";
import { defineConfig } from "vitest/config";
import { chromiumLaunch } from "./tools/chromium.ts";

const launchOptions = chromiumLaunch([
  "--use-fake-device-for-media-stream",
  "--use-fake-ui-for-media-stream",
]);

// Each project needs a record of its own: the runner writes names into it.
const inChromium = () => ({
  enabled: true,
  headless: true,
  screenshotFailures: false,
  provider: playwright({ launchOptions }),
  instances: [{ browser: "chromium" as const }],
});

/** For a busy machine. */
const patience = { testTimeout: 30_000, expect: { poll: { timeout: 10_000 } } };

export default defineConfig({
  test: {
    silent: "passed-only",
    projects: [
      {
        test: {
          name: "node",
          include: ["{src,workspace,tools,test}/**/*.test.ts"],
          exclude: ["**/*.browser.test.ts"],
          isolate: false, // takes a third of the processor time
          setupFiles: ["test/environment.ts", "test/fresh-state.ts"],
          ...patience,
        },
      },
      {
        // Known before the first test: a dependency found later would reload the page under a running one.
        optimizeDeps: { entries: ["src/**/*.{ts,tsx}"], include: ["vitest-browser-react"] },
        test: {
          name: "chromium",
          include: ["src/**/*.browser.test.{ts,tsx}"],
          setupFiles: ["test/environment.ts", "test/empty-storage.ts"],
          ...patience,
          browser: inChromium(),
        },
      },
      {
        test: {
          name: "bench-node",
          include: ["bench/**/*.node.bench.ts"],
          setupFiles: ["test/environment.ts"],
          testTimeout: 600_000,
        },
      },
      {
        test: {
          name: "bench-chromium",
          include: ["bench/**/*.browser.bench.ts"],
          setupFiles: ["test/environment.ts", "test/empty-storage.ts"],
          sequence: { groupOrder: 1 }, // after the others: side by side they would slow each other down
          testTimeout: 600_000,
          browser: inChromium(),
        },
      },
    ],
  },
});
