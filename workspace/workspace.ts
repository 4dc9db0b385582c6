import { randomBytes } from "node:crypto";
import { contentsInMemory, type FileContents } from "./file-contents.ts";
import type { Person, Preference } from "./records.ts";
import { isNews } from "./refusal.ts";
import { type ReceivedRequest, type Script, Scripts } from "./requests.ts";
import {
  createTables,
  type ItemOf,
  type SavedTables,
  type TableName,
  type Tables,
  tableNames,
} from "./tables.ts";
import { Uploads } from "./uploads.ts";

/** What a workspace is besides its records. */
export type Settings = {
  slug: string;
  name: string;
  customerId: number;
  features: string[];
  preferences: Preference[];
  /** Texts of the customer's own: the `language` of a sync's answer. */
  language: { dynamic?: Record<string, string>; staticOverrides?: Record<string, string> };
  /** Further fields of a sync's answer, such as `syncInterval` and `userMustLogOut`. */
  syncAnswer: Record<string, unknown>;
};

export type Seed = Partial<Settings> & {
  slug: string;
  name: string;
  /** People without an address get one that is made of their name and the workspace's. */
  people: (Omit<Person, "email"> & { email?: string })[];
} & { [Name in Exclude<TableName, "people">]?: ItemOf<Name>[] };

export type SavedWorkspace = {
  settings: Settings;
  sessions: [token: string, person: number][];
  tables: SavedTables;
};

/** One customer's data, and what its people ask for. */
export class Workspace {
  settings: Settings;
  tables: Tables;
  contents: FileContents;
  uploads = new Uploads();
  /** Person by token. */
  sessions = new Map<string, number>();
  requests: ReceivedRequest[] = [];
  scripts = new Scripts();
  /** A workspace that is off answers nobody: its people are offline. */
  isOff = false;
  onChange = () => {};
  onAnswer = (_request: ReceivedRequest) => {};
  #lastChange = 0;
  #lastSync = 0;

  constructor(settings: Settings, contents: FileContents) {
    this.settings = settings;
    this.contents = contents;
    this.tables = createTables(this.#changeTime);
  }

  static fromSeed(seed: Seed, contents = contentsInMemory()): Workspace {
    const { slug, name, customerId = 1, features = [], preferences = [] } = seed;
    const { language = {}, syncAnswer = {}, people, ...items } = seed;
    const settings = { slug, name, customerId, features, preferences, language, syncAnswer };
    const workspace = new Workspace(settings, contents);
    for (const person of people) {
      const email = `${person.name.toLowerCase().replace(/\W+/g, ".")}@${slug}.example`;
      workspace.tables.people.put({ email, language: "en-GB", locale: "en-GB", ...person });
    }
    for (const table of tableNames) {
      for (const item of (items as any)[table] ?? []) workspace.tables[table].put(item);
    }
    return workspace;
  }

  static restore({ settings, sessions, tables }: SavedWorkspace, contents: FileContents): Workspace {
    const workspace = new Workspace(settings, contents);
    workspace.sessions = new Map(sessions);
    for (const table of tableNames) workspace.tables[table].restore((tables[table] ?? []) as any[]);
    return workspace;
  }

  toJSON(): SavedWorkspace {
    const rows = tableNames.map((table) => [table, this.tables[table].rows()]);
    return { settings: this.settings, sessions: [...this.sessions], tables: Object.fromEntries(rows) };
  }

  /** The moment of a change lies after every sync that was already answered, so that none misses it. */
  #changeTime = (): number => {
    this.#lastChange = Math.max(Date.now(), this.#lastSync + 1);
    this.onChange();
    return this.#lastChange;
  };

  /** The moment up to which a sync's answer is complete. */
  syncTime(): string {
    this.#lastSync = Math.max(Date.now(), this.#lastChange);
    return new Date(this.#lastSync).toISOString();
  }

  startSession(person: number): string {
    const token = randomBytes(24).toString("base64url");
    this.sessions.set(token, person);
    this.onChange();
    return token;
  }

  endSession(token: string): void {
    this.sessions.delete(token);
    this.onChange();
  }

  person(name: string): Person {
    const person = this.tables.people.find((one) => one.name === name);
    if (!person) throw new Error(`${name} is not in ${this.settings.name}`);
    return person;
  }

  /** The address query with which the sign-on server sends a person back to the app. */
  signInQuery(person: Person): string {
    const values = {
      relayState: "login",
      token: this.startSession(person.id),
      customerId: this.settings.customerId,
      customerName: "local",
      customerSlug: this.settings.slug,
      serverURL: "127.0.0.1",
    };
    return `?${Object.entries(values)
      .map(([key, value]) => `${key}=${value}`)
      .join("&")}`;
  }

  /** What the next requests of an operation get instead of, or around, the usual answer. */
  answerNext(operation: string, ...scripts: Script[]): void {
    this.scripts.add(operation, scripts);
  }

  /** Requests of one operation, in the order in which they came. */
  requestsOf(operation: string): ReceivedRequest[] {
    return this.requests.filter((request) => request.operation === operation);
  }

  note(request: ReceivedRequest): void {
    this.requests.push(request);
    if (this.requests.length > 5000) this.requests.shift();
  }

  /** Refusals that no test asked for: the app should not have caused them. */
  unexpectedRefusals(): ReceivedRequest[] {
    return this.requests.filter(
      (request) => (request.status ?? 200) >= 400 && !request.scripted && !isNews(request),
    );
  }
}
