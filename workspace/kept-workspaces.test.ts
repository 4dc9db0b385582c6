/*
 * Checks against real servers, files and processes that kept workspaces outlast a restart and that
 * a killed write leaves the earlier state whole. Each test gets a temporary folder of its own,
 * which is removed afterwards.
 */
import { spawn } from "node:child_process";
import { once } from "node:events";
import { mkdtemp, readFile, rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, beforeEach, expect, test } from "vitest";
import { clientOf } from "./client.ts";
import { openKeptWorkspaces } from "./kept-workspaces.ts";
import { startServers } from "./servers.ts";
import type { Seed } from "./workspace.ts";

let folder: string;
beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), "workspaces-"));
});
afterEach(() => rm(folder, { recursive: true }));

const seed: Seed = { slug: "acme", name: "Acme", people: [{ id: 1, name: "Ann" }] };
const file = { fileName: "valve.png", type: "png", file: Buffer.from("picture").toString("base64") };

test("a restart keeps what was added, sign-ins and files too", async () => {
  const before = await startServers();
  const kept = await openKeptWorkspaces(before, folder, () => [seed]);
  const acme = before.workspaces.get("acme")!;
  const ann = clientOf(before, acme, "Ann");
  await ann("calendar.add", {
    body: { data: {}, startDate: "", endDate: "", recurring: false, template: 4, createdDate: "" },
  });
  await ann("file.put", { body: file });
  // The key of the session is the sign-in token; the second server has to find the same person by
  // it.
  const [token = ""] = acme.sessions.keys();
  await kept.write();
  await before.stop();

  const after = await startServers();
  // There are no seeds this time, so whatever is found below can only come from the folder.
  await openKeptWorkspaces(after, folder, () => []);
  const session = after.findSession(token);
  expect(session?.person.name).toBe("Ann");
  expect(session?.workspace.tables.calendarEvents.all()).toMatchObject([{ id: 1, template: 4 }]);
  const picture = await fetch(`http://127.0.0.1:${after.ports.customer}/api/files/valve`);
  expect(await picture.text()).toBe("picture");
  await after.stop();
});

test("killed while it writes, the last whole state is there", async () => {
  const path = join(folder, "state.json");
  // The text alone is 5,000,000 characters long, so a smaller file in the folder is an unfinished
  // one, whatever its name. setImmediate lets the write go on between two looks.
  const program = `
    import { readdirSync, statSync } from "node:fs";
    import { StateFile } from "./workspace/state-file.ts";
    let round = 1;
    const file = new StateFile(${JSON.stringify(path)}, () => ({ round, text: "x".repeat(5_000_000) }));
    await file.write();
    round = 2;
    void file.write();
    const isHalfWritten = (name) => statSync(${JSON.stringify(folder)} + "/" + name).size < 5_000_000;
    const watch = () => {
      if (readdirSync(${JSON.stringify(folder)}).some(isHalfWritten)) process.kill(process.pid, "SIGKILL");
      setImmediate(watch);
    };
    watch();`;
  // Code given with -e resolves its relative import from the working directory, so the tests must
  // run in the folder that contains workspace.
  const child = spawn(process.execPath, ["--import", "tsx", "--input-type=module", "-e", program]);
  const [, signal] = await once(child, "exit");
  expect(signal).toBe("SIGKILL");
  const state = JSON.parse(await readFile(path, "utf8"));
  // Round 2 was being written when the process died, so round 1 must still be there.
  expect(state.round).toBe(1);
});
