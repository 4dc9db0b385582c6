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

export type Seed = { [Name in Exclude<TableName, "people">]?: Items[Name][] } & {
  slug: string;
  name: string;
  customerId?: number;
  features?: string[];
  preferences?: Preference[];
  /** Without an address of their own, people get one that is theirs alone. */
  people: (Omit<Person, "email"> & { email?: string })[];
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

  constructor({ slug, name, customerId = 1, features = [], preferences = [], people, ...items }: Seed) {
    this.slug = slug;
    this.name = name;
    this.customerId = customerId;
    this.features = features;
    this.preferences = preferences;
    const names = Object.keys(tableKeys) as TableName[];
    this.tables = Object.fromEntries(
      names.map((table) => [table, new Table<any>(this.tick, tableKeys[table])]),
    ) as Workspace["tables"];
    for (const person of people) {
      this.tables.people.put({
        email: `${person.name.toLowerCase().replace(/\W+/g, ".")}@${slug}.example`,
        ...person,
      });
    }
    for (const [table, records] of Object.entries(items)) {
      for (const record of records) this.tables[table as TableName].put(record as any);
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

  /** The address query with which the sign-on server sends a person back to the app. */
  signInQuery(name: string): string {
    const person = this.tables.people.all().find((one) => one.name === name);
    if (!person) throw new Error(`${name} is not in ${this.name}`);
    return redirectQuery({
      relayState: "login",
      token: this.startSession(person.id),
      customerId: this.customerId,
      customerName: "local",
      customerSlug: this.slug,
      serverURL: "127.0.0.1",
    });
  }

  unexpectedRefusals(): ReceivedRequest[] {
    return this.requests.filter(({ status = 200, scripted }) => status >= 400 && !scripted);
  }

  endSession(token: string): void {
    this.sessions.delete(token);
  }

  /** What the next requests of an operation get instead of, or around, the usual answer. */
  answerNext(operation: string, ...scripts: Script[]): void {
    this.scripts.add(operation, scripts);
  }
}

/** The app decodes few of these values, so they are written as they are. */
export function redirectQuery(values: Record<string, string | number>): string {
  const pairs = Object.entries(values).map(([key, value]) => `${key}=${encodeURI(String(value))}`);
  return `?${pairs.join("&")}`;
}
