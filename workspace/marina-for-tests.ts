import { clientOf } from "./client.ts";
import { marina } from "./demo/marina/marina.ts";
import type { Servers } from "./servers.ts";
import { Workspace } from "./workspace.ts";

/** A sync that starts from nothing. */
export const beginning = { lastSyncTime: "1970-01-01T00:00:00.000Z", teams: [] };

let opened = 0;

/** A marina of the test's own, with people, workflows and posts, and one report that is done. */
export function openMarina(servers: Servers) {
  const { name, people, teams, workflows, reportStatuses, posts, reports = [] } = marina();
  const seed = { name, people, teams, workflows, reportStatuses, posts, reports: reports.slice(0, 1) };
  const workspace = servers.add(Workspace.fromSeed({ ...seed, slug: `marina-${++opened}` }));
  return { workspace, as: (name: string) => clientOf(servers, workspace, name) };
}
