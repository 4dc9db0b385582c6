import { type BrowserContext, test as base, expect, type Page } from "@playwright/test";
import { developmentEnv, type Env } from "../src/base/env.ts";
import { notLoggedIn } from "../workspace/refusal.ts";
import { fixedPorts, type Ports, type Servers, startServers } from "../workspace/servers.ts";
import { type Seed, Workspace } from "../workspace/workspace.ts";
import { inApp, waitForStatus } from "./running-app.ts";

export { expect };

type TestSeed = Omit<Seed, "slug" | "name"> & { name?: string };

type WorkerFixtures = { servers: Servers };
type Fixtures = {
  /** Differences to the environment record that the page loads. */
  env: Partial<Env>;
  /** Makes a workspace of the test's own; the test fails at its end when one refused something unscripted. */
  openWorkspace: (seed: TestSeed) => Workspace;
  /** A page on another device, which shares nothing with `page`: for a second person, or the same one elsewhere. */
  openDevice: () => Promise<Page>;
};

let opened = 0;

export const test = base.extend<Fixtures, WorkerFixtures>({
  servers: [
    // biome-ignore lint/correctness/noEmptyPattern: the test tool reads the names in the pattern
    async ({}, use) => {
      const servers = await startServers();
      await use(servers);
      await servers.stop();
    },
    { scope: "worker" },
  ],

  // The app calls fixed ports: each worker's browser finds the worker's own servers behind them.
  launchOptions: [
    async ({ launchOptions, servers }, use) => {
      const rules = Object.entries(fixedPorts).map(
        ([name, port]) => `MAP 127.0.0.1:${port} 127.0.0.1:${servers.ports[name as keyof Ports]}`,
      );
      await use({
        ...launchOptions,
        args: [
          ...(launchOptions.args ?? []),
          `--host-resolver-rules=${rules.join(", ")}`,
          "--use-fake-device-for-media-stream",
        ],
      });
    },
    { scope: "worker" },
  ],

  // biome-ignore lint/correctness/noEmptyPattern: the test tool reads the names in the pattern
  baseURL: async ({}, use) => use(process.env.PAGE_ADDRESS),

  env: [{ skipPrivacyPolicyPrompt: true, uploadPartSize: 100_000 }, { option: true }],

  context: async ({ context, env }, use) => {
    await setEnvironment(context, env);
    await use(context);
  },

  openDevice: async ({ browser, env }, use) => {
    const contexts: BrowserContext[] = [];
    await use(async () => {
      const context = await browser.newContext();
      contexts.push(context);
      await setEnvironment(context, env);
      return context.newPage();
    });
    for (const context of contexts) await context.close();
  },

  openWorkspace: async ({ servers }, use) => {
    const workspaces: Workspace[] = [];
    await use((seed) => {
      opened += 1;
      const slug = `test-${process.pid}-${opened}`;
      const workspace = servers.add(Workspace.fromSeed({ slug, name: "Test company", ...seed }));
      workspaces.push(workspace);
      return workspace;
    });
    for (const workspace of workspaces) servers.workspaces.delete(workspace.settings.slug);
    expect(workspaces.flatMap((workspace) => workspace.unexpectedRefusals())).toEqual([]);
  },
});

export async function setEnvironment(context: BrowserContext, env: Partial<Env>): Promise<void> {
  const body = `globalThis.ENV = ${JSON.stringify({ ...developmentEnv, ...env })};`;
  await context.route("**/env.js", (route) => route.fulfill({ contentType: "text/javascript", body }));
}

/** Opens the app as it opens after a sign-in, and waits until the person's data has arrived. */
export async function signIn(page: Page, workspace: Workspace, name: string, address = "/"): Promise<void> {
  await page.goto(`${address}${workspace.signInQuery(workspace.person(name))}`);
  await waitForStatus(page, "complete");
}

/** The server no longer knows the session. Another tab of the same person may hear the refusal first. */
export async function endSession(page: Page, workspace: Workspace): Promise<void> {
  while ((await inApp(page, ({ DS_getData }) => DS_getData().auth.status)) !== "logged-out") {
    workspace.answerNext("ping", notLoggedIn());
    await inApp(page, ({ isOnline }) => isOnline());
  }
}

const sizes = { phone: { width: 390, height: 844 }, desktop: { width: 1280, height: 800 } };

/** Saves what the page looks like on a phone and on a desktop, for people to look at. */
export async function savePictures(page: Page, name: string): Promise<void> {
  const before = page.viewportSize();
  for (const [device, size] of Object.entries(sizes)) {
    await page.setViewportSize(size);
    await page.screenshot({ path: `.screenshots/${name}-${device}.png`, animations: "disabled" });
  }
  if (before) await page.setViewportSize(before);
}
