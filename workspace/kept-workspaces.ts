import { mkdir, readFile, rm, writeFile } from "node:fs/promises";
import { join } from "node:path";
import { contentsInFolder } from "./file-contents.ts";
import type { Servers } from "./servers.ts";
import { StateFile } from "./state-file.ts";
import { type SavedWorkspace, type Seed, Workspace } from "./workspace.ts";

/** Serves workspaces that survive a restart: from their folder, or from seeds when there is none yet. */
export async function openKeptWorkspaces(
  servers: Servers,
  folder: string,
  seeds: () => Seed[],
): Promise<StateFile<SavedWorkspace[]>> {
  const read = () => [...servers.workspaces.values()].map((workspace) => workspace.toJSON());
  const file = new StateFile(join(folder, "workspaces.json"), read);
  const contentsOf = (slug: string) => contentsInFolder(join(folder, "files", slug));
  const saved = await file.load();
  const workspaces =
    saved?.map((one) => Workspace.restore(one, contentsOf(one.settings.slug))) ??
    seeds().map((seed) => Workspace.fromSeed(seed, contentsOf(seed.slug)));
  for (const workspace of workspaces) {
    servers.add(workspace).onChange = () => file.changed();
  }
  if (!saved) await file.write();
  return file;
}

/**
 * Forgets what an earlier start kept. The watcher starts the program again after every edit, with the same
 * options: that must not forget what was added since, so the folder remembers which watcher emptied it.
 */
export async function forgetKeptWorkspaces(folder: string, watcher = String(process.ppid)): Promise<void> {
  const mark = join(folder, "emptied-by");
  const emptiedBy = await readFile(mark, "utf8").catch(() => "");
  if (emptiedBy === watcher) return;
  await rm(folder, { recursive: true, force: true });
  await mkdir(folder, { recursive: true });
  await writeFile(mark, watcher);
}
