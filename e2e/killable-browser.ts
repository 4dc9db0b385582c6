/*
 * Starts Chromium as a process of its own on a temporary profile, and ends it abruptly or in good
 * order. `start` can be called again after `kill` or `close` and finds the same profile, while
 * `remove` deletes that and so comes last. They share `running`, which is emptied as soon as an
 * end begins.
 */
import { spawn } from "node:child_process";
import { once } from "node:events";
import { mkdtemp, rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { createInterface } from "node:readline";
import { type BrowserContext, chromium, type LaunchOptions } from "@playwright/test";

/** A browser with a profile that outlasts it. The test tool's own browsers end in good order. */
export async function killableBrowser({ executablePath, args = [] }: LaunchOptions) {
  const profile = await mkdtemp(join(tmpdir(), "quelby-profile-"));
  let running: ReturnType<typeof spawn> | undefined;

  const ended = async (end: (process: NonNullable<typeof running>) => unknown) => {
    if (!running) return;
    // The wait for the exit begins before the end does, or a quick exit would go unheard and the
    // wait never finish. A second call finds `running` empty and returns at once.
    const [ending, exit] = [running, once(running, "exit")];
    running = undefined;
    await end(ending);
    await exit;
  };
  const kill = () => ended(({ pid }) => process.kill(-pid!, "SIGKILL"));
  // A detached browser would otherwise live on when the test process leaves early.
  process.once("exit", () => running?.pid && process.kill(-running.pid, "SIGKILL"));
  let connection: Awaited<ReturnType<typeof chromium.connectOverCDP>>;

  return {
    async start(): Promise<BrowserContext> {
      // With port 0 the system picks a free port, so the address has to be read from what the
      // browser prints.
      const own = ["--headless", "--no-sandbox", "--remote-debugging-port=0", `--user-data-dir=${profile}`];
      running = spawn(executablePath ?? chromium.executablePath(), [...args, ...own], {
        detached: true, // a process group of its own, to be killed as a whole
        stdio: ["ignore", "ignore", "pipe"],
      });
      for await (const line of createInterface(running.stderr!)) {
        const address = line.match(/listening on (ws:\S+)/)?.[1];
        if (!address) continue;
        connection = await chromium.connectOverCDP(address);
        return connection.contexts()[0]!;
      }
      throw new Error("The browser did not start");
    },
    kill,
    /** In good order: all that it holds reaches the disk. */
    async close(): Promise<void> {
      const session = await connection.newBrowserCDPSession();
      // The browser may be gone before it answers, hence the ignored failure.
      await ended(() => session.send("Browser.close").catch(() => {}));
    },
    async remove(): Promise<void> {
      await kill();
      await rm(profile, { recursive: true, force: true, maxRetries: 5 });
    },
  };
}
