import { gzipSync } from "node:zlib";
import { expect, signIn, test } from "./workspace.ts";

for (const [screen, locationPreferenceOverride] of [
  ["the to-do list", "single"],
  ["the planner", "multiple"],
] as const) {
  test.describe(`beginning with ${screen}`, () => {
    test.use({ env: { skipPrivacyPolicyPrompt: true, locationPreferenceOverride } });

    test("the first screen needs little script", async ({ page, openWorkspace }) => {
      await signIn(page, openWorkspace({ people: [{ id: 1, name: "Ann Lee" }] }), "Ann Lee");
      // Never idle, the app loads nothing ahead.
      await page.addInitScript(() => {
        window.requestIdleCallback = () => 0;
      });
      await page.goto("about:blank"); // what the page before still loads doesn't count
      const scripts: Promise<Buffer>[] = [];
      page.on("response", (response) => {
        if (/\/assets\/.*\.js$/.test(response.url())) scripts.push(response.body());
      });
      await page.goto("/");
      await page.locator(".AppCore__page__Page").waitFor();
      const compressed = (await Promise.all(scripts)).map((script) => gzipSync(script).length);
      const kilobytes = compressed.reduce((sum, size) => sum + size, 0) / 1000;
      console.log(`script of the first screen: ${kilobytes.toFixed(0)} KB compressed`);
      expect(kilobytes).toBeGreaterThan(50); // or nothing was counted
      expect(kilobytes).toBeLessThan(250);
    });
  });
}
