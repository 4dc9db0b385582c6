/*
 * Starts the four servers of a process together and finds people, sessions and files across the
 * workspaces they serve. The lookups go through one live map, so a workspace can be added before
 * or after the start. Once a server listens, its real port is noted, and addresses are built from
 * that.
 */
import type { AddressInfo } from "node:net";
import type { FastifyInstance } from "fastify";
import { customerServer } from "./customer-server.ts";
import { outsideServer } from "./outside-server.ts";
import type { Person } from "./records.ts";
import { existing } from "./refusal.ts";
import { signOnServer } from "./sign-on-server.ts";
import { storageServer } from "./storage-server.ts";
import type { Workspace } from "./workspace.ts";

export type Ports = { customer: number; signOn: number; storage: number; outside: number };

/** The app's own idea of where its servers are. */
export const fixedPorts: Ports = { customer: 1330, signOn: 7000, storage: 1331, outside: 1332 };

export type Session = { workspace: Workspace; person: Person };

/**
 * Port 0 lets the operating system choose a free port, so several sets of servers can run side by
 * side.
 */
const freePorts: Ports = { customer: 0, signOn: 0, storage: 0, outside: 0 };

/** The servers of one process, and the workspaces that they serve. */
export class Servers {
  workspaces = new Map<string, Workspace>();
  /**
   * A copy, because `start` writes the real ports into it; writing into `freePorts` itself would
   * make the next start ask for ports already taken.
   */
  ports = { ...freePorts };
  #running: FastifyInstance[] = [];

  async start(ports: Ports): Promise<void> {
    const all = {
      customer: customerServer(this),
      signOn: signOnServer(this),
      storage: storageServer(this),
      outside: outsideServer(),
    };
    for (const [name, server] of Object.entries(all) as [keyof Ports, FastifyInstance][]) {
      await server.listen({ host: "127.0.0.1", port: ports[name] });
      // Noted one by one, so that `stop` can still close the earlier servers if a later one fails
      // to listen.
      this.#running.push(server);
      this.ports[name] = (server.server.address() as AddressInfo).port;
    }
  }

  async stop(): Promise<void> {
    // Emptying the list first leaves a second call nothing to close.
    await Promise.all(this.#running.splice(0).map((server) => server.close()));
  }

  get storageAddress(): string {
    return `http://127.0.0.1:${this.ports.storage}`;
  }

  add(workspace: Workspace): Workspace {
    // A workspace with the same slug replaces the earlier one.
    this.workspaces.set(workspace.settings.slug, workspace);
    return workspace;
  }

  /**
   * If two workspaces know the address, the one added first wins.
   */
  findPerson(email: string): Session | undefined {
    for (const workspace of this.workspaces.values()) {
      const person = workspace.tables.people.find((one) => one.email === email);
      if (person) return { workspace, person };
    }
  }

  findSession(token = ""): Session | undefined {
    for (const workspace of this.workspaces.values()) {
      const person = workspace.tables.people.get(workspace.sessions.get(token));
      if (person) return { workspace, person };
    }
  }

  /**
   * Unlike the two lookups above, this refuses with 404 when no workspace has the file, so callers
   * need no check of their own.
   */
  findFile(fileId = ""): { workspace: Workspace; person?: undefined } {
    const workspace = [...this.workspaces.values()].find(({ tables }) => tables.files.get(fileId));
    return { workspace: existing(workspace, "file") };
  }
}

/** Starts the servers in this process, on free ports unless told otherwise. */
export async function startServers(ports = freePorts): Promise<Servers> {
  const servers = new Servers();
  await servers.start(ports);
  return servers;
}
