import type { FastifyInstance } from "fastify";
import { customerServer } from "./customer-server.ts";
import type { Person } from "./records.ts";
import { signOnServer } from "./sign-on-server.ts";
import { storageServer } from "./storage-server.ts";
import { type Seed, Workspace } from "./workspace.ts";

export type Ports = { customer: number; signOn: number; storage: number };

/** The app's own idea of where its servers are. */
export const fixedPorts: Ports = { customer: 1330, signOn: 7000, storage: 1331 };

export type Session = { workspace: Workspace; person: Person };

/** The three servers of one process, and the workspaces that they serve. */
export class Servers {
  workspaces = new Map<string, Workspace>();
  ports: Ports = { customer: 0, signOn: 0, storage: 0 };
  #running: FastifyInstance[] = [];

  async start(ports: Ports): Promise<void> {
    const host = "127.0.0.1";
    const all = { customer: customerServer(this), signOn: signOnServer(this), storage: storageServer(this) };
    for (const [name, server] of Object.entries(all) as [keyof Ports, FastifyInstance][]) {
      await server.listen({ host, port: ports[name] });
      this.#running.push(server);
      this.ports[name] = (server.server.address() as { port: number }).port;
    }
  }

  async stop(): Promise<void> {
    await Promise.all(this.#running.splice(0).map((server) => server.close()));
  }

  open(seed: Seed): Workspace {
    const workspace = new Workspace(seed);
    this.workspaces.set(workspace.slug, workspace);
    return workspace;
  }

  findPerson(email: string): Session | undefined {
    for (const workspace of this.workspaces.values()) {
      const person = workspace.tables.people.all().find((one) => one.email === email);
      if (person) return { workspace, person };
    }
  }

  findSession(token: string): Session | undefined {
    for (const workspace of this.workspaces.values()) {
      const person = workspace.tables.people.get(workspace.sessions.get(token) ?? 0);
      if (person) return { workspace, person };
    }
  }
}

/** Starts the servers in this process, on free ports unless told otherwise. */
export async function startServers(ports: Ports = { customer: 0, signOn: 0, storage: 0 }): Promise<Servers> {
  const servers = new Servers();
  await servers.start(ports);
  return servers;
}
