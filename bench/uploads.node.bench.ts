/*
 * Runs the uploads page in a headless browser and judges the times it sends back. Each test starts
 * its own workspace server, a Vite server for the page and a browser with an empty profile. The
 * page asks for "/begin" before each timed run of photos, which sets off the trouble of that test,
 * and posts its result to "/measured", which lets the test go on. The fastest round through the
 * queue is then compared with the fastest by direct requests.
 */
import { spawn } from "node:child_process";
import { mkdtemp, rm } from "node:fs/promises";
import type { IncomingMessage, ServerResponse } from "node:http";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { text } from "node:stream/consumers";
import { createServer } from "vite";
import { test } from "vitest";
import { findChromium, quietFlags } from "../tools/chromium.ts";
import { startServers } from "../workspace/servers.ts";
import { Workspace } from "../workspace/workspace.ts";
import { reportRatio } from "./measure.ts";
import type { Measured } from "./uploads-page.ts";

test("a large file is sent nearly as fast as its parts alone, and never held as a whole", async () => {
  const { queue, plain, mostParts } = await measure("file");
  reportRatio("upload of 200 MB against plain requests", fastest(queue) / fastest(plain), 1.2);
  reportRatio("parts in memory at once", mostParts, 3);
});

test("a hundred photos are sent without a pause", async () => {
  const { queue, plain } = await measure("photos");
  reportRatio("a hundred photos against plain requests", fastest(queue) / fastest(plain), 4);
});

test("photos go on soon after the server was away for twenty seconds", async () => {
  const { queue, plain } = await measure("photos while the server is away", (workspace) => {
    // The server goes away at each start of a measurement, so the queue and the direct requests
    // each have to get through twenty seconds of their own.
    workspace.isOff = true;
    setTimeout(() => {
      workspace.isOff = false;
    }, 20_000);
  });
  reportRatio(
    "a hundred photos, the server away, against plain requests",
    fastest(queue) / fastest(plain),
    2,
  );
});

test("photos arrive over a line that cuts one transfer in five", async () => {
  const { queue, plain } = await measure("photos over a line that breaks", (workspace) => {
    let transfers = 0;
    // Only the sending of a part raises the count, so transfers 5, 10, 15 and so on are cut,
    // repeated ones included. The count starts again at zero with each measurement, as it is
    // declared inside the trouble.
    workspace.scripts.next = (operation) =>
      operation === "storage.putPart" && ++transfers % 5 === 0 ? { answer: "broken" } : undefined;
  });
  reportRatio(
    "a hundred photos, one transfer in five cut, against plain requests",
    fastest(queue) / fastest(plain),
    4,
  );
});

/** The fastest round counts: others include what else the machine had to do. */
const fastest = (times: number[]) => Math.min(...times);

/**
 * The browser runs without a test tool: one would copy each part that is sent, which takes longer than sending it.
 * The trouble begins with each measurement.
 */
async function measure<What extends keyof Measured>(
  what: What,
  trouble = (_workspace: Workspace) => {},
): Promise<Measured[What]> {
  const servers = await startServers();
  const person = { id: 1, name: "Ann Lee" };
  const workspace = servers.add(Workspace.fromSeed({ slug: "bench", name: "Bench", people: [person] }));
  workspace.onAnswer = () => {
    workspace.requests.length = 0; // the noted requests hold the parts that were sent
  };
  // The promise hands out its resolver at once, while it is being made, so the placeholder is
  // replaced before any request can come in.
  let tell = (_answer: string) => {};
  const answer = new Promise<string>((resolve) => {
    tell = resolve;
  });
  const takeAnswer = async (request: IncomingMessage, response: ServerResponse) => {
    tell(await text(request));
    response.end();
  };
  const begin = (_request: IncomingMessage, response: ServerResponse) => {
    trouble(workspace);
    response.end();
  };
  // Port 0 takes whichever is free. Watching and hot reloading are off, so a changed file cannot
  // reload the page in the middle of a measurement.
  const page = await createServer({
    logLevel: "warn",
    server: { host: "127.0.0.1", port: 0, watch: null, hmr: false },
    plugins: [
      {
        name: "answer",
        // The "void" matters: Vite calls a function that this hook returns once its own
        // middlewares are in place, and the chained call would return the middleware app, which is
        // a function.
        configureServer: ({ middlewares }) =>
          void middlewares.use("/measured", takeAnswer).use("/begin", begin),
      },
    ],
  });
  await page.listen();
  // A new profile means empty databases, with no uploads left from an earlier test.
  const profile = await mkdtemp(join(tmpdir(), "quelby-bench-"));
  const address = `${page.resolvedUrls!.local[0]}bench/uploads-page.html?what=${encodeURIComponent(what)}&slug=bench&token=${workspace.startSession(person.id)}`;
  // The page counts the parts in memory with a forced collection, which needs the exposed gc. The
  // resolver rule leads the fixed port that the page calls to the port this server was given.
  const browser = spawn(findChromium()!, [
    ...quietFlags,
    "--headless",
    "--no-sandbox",
    "--js-flags=--expose-gc",
    `--user-data-dir=${profile}`,
    `--host-resolver-rules=MAP 127.0.0.1:1330 127.0.0.1:${servers.ports.customer}`,
    address,
  ]);
  const measured = JSON.parse(await answer) as Measured[What] & { error?: string };
  browser.kill();
  // The browser is told to quit first, so that it stops using the servers and the profile. It may
  // still be writing when the folder is removed, hence the retries.
  await Promise.all([page.close(), servers.stop()]);
  await rm(profile, { recursive: true, force: true, maxRetries: 5 });

  // An error from the page is thrown only now, after the servers and the profile have been cleared
  // away.
  if (measured.error) throw new Error(measured.error);
  console.log(measured);
  return measured;
}
