import { randomBytes } from "node:crypto";
import type { AnyRecord, Person, Preference } from "./records.ts";
import { type ReceivedRequest, type Script, Scripts } from "./scripts.ts";
import { type Stored, Table } from "./table.ts";

const tableKeys = {
  people: "id",
  teams: "id",
  reportStatuses: "id",
  units: "id",
  procedures: "id",
  workflows: "id",
  posts: "id",
} as const;

type TableName = keyof typeof tableKeys;
type Items = { [Name in TableName]: AnyRecord } & { people: Person };

export type Seed = { [Name in TableName]?: Items[Name][] } & {
  slug: string;
  name: string;
  customerId?: number;
  features?: string[];
  preferences?: Preference[];
  people: Person[];
};

export type SavedWorkspace = {
  seed: Omit<Seed, TableName>;
  tables: { [Name in TableName]?: Stored<Items[Name]>[] };
};

/** One customer's data, with the requests that came for it. */
export class Workspace {
  slug: string;
  name: string;
  customerId: number;
  features: string[];
  preferences: Preference[];
  tables: { [Name in TableName]: Table<Items[Name]> };
  requests: ReceivedRequest[] = [];
  scripts = new Scripts();
  /** Person by token. */
  sessions = new Map<string, number>();
  /** A workspace that is off answers nobody: its people are offline. */
  isOff = false;
  #lastTick = 0;

  constructor({ slug, name, customerId = 1, features = [], preferences = [], ...items }: Seed) {
    this.slug = slug;
    this.name = name;
    this.customerId = customerId;
    this.features = features;
    this.preferences = preferences;
    const names = Object.keys(tableKeys) as TableName[];
    this.tables = Object.fromEntries(
      names.map((table) => [table, new Table<any>(this.tick, tableKeys[table])]),
    ) as Workspace["tables"];
    for (const table of names) {
      for (const item of items[table] ?? []) (this.tables[table] as Table<any>).put(item);
    }
  }

  /** The present time; no two changes share a moment, so a sync can ask for everything after one. */
  tick = (): number => {
    this.#lastTick = Math.max(Date.now(), this.#lastTick + 1);
    return this.#lastTick;
  };

  startSession(person: number): string {
    const token = randomBytes(24).toString("base64url");
    this.sessions.set(token, person);
    return token;
  }

  endSession(token: string): void {
    this.sessions.delete(token);
  }

  /** What the next requests of an operation get instead of, or around, the usual answer. */
  answerNext(operation: string, ...scripts: Script[]): void {
    this.scripts.add(operation, scripts);
  }
}
