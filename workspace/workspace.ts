import { randomBytes } from "node:crypto";
import { contentsInMemory, type FileContents } from "./file-contents.ts";
import type * as records from "./records.ts";
import { type ReceivedRequest, type Script, Scripts } from "./scripts.ts";
import { type Stored, Table } from "./table.ts";
import { Uploads } from "./uploads.ts";

type Items = {
  people: records.Person;
  invitations: { email: string; by: number };
  teams: records.Team;
  procedures: records.Procedure;
  workflows: records.Workflow;
  /** Versions that newer ones replaced. */
  oldWorkflows: records.Workflow & { key: string };
  reportStatuses: records.ReportStatus;
  units: records.AnyRecord;
  unitTypes: records.AnyRecord;
  posts: records.Post;
  comments: records.Comment;
  postEvents: records.PostEvent;
  notifications: records.Notification;
  scheduledInstances: records.ScheduledInstance;
  reports: records.Report;
  answers: records.StreamedAnswer;
  pointsAwards: { key: string; person: number; pointIncrease: number };
  files: records.FileRecord;
  locations: records.Location;
  focusLists: records.AnyRecord;
  calendarEvents: records.CalendarEvent;
  timelineEvents: records.TimelineEvent;
  smartData: records.SmartData;
  smartDataOrdering: { source: string; rank: number };
  actionTypes: records.AnyRecord;
  unitLists: records.AnyRecord;
  issues: records.AnyRecord;
  fixes: { fixId: number; [field: string]: any };
  forms: records.AnyRecord;
  processFlows: records.AnyRecord;
};
type TableName = keyof Items;

const keys: { [Name in TableName]: keyof Items[Name] } = {
  people: "id",
  invitations: "email",
  teams: "id",
  procedures: "id",
  workflows: "id",
  oldWorkflows: "key",
  reportStatuses: "id",
  units: "id",
  unitTypes: "id",
  posts: "id",
  comments: "id",
  postEvents: "id",
  notifications: "id",
  scheduledInstances: "id",
  reports: "id",
  answers: "id",
  pointsAwards: "key",
  files: "fileId",
  locations: "id",
  focusLists: "id",
  calendarEvents: "id",
  timelineEvents: "id",
  smartData: "id",
  smartDataOrdering: "source",
  actionTypes: "id",
  unitLists: "id",
  issues: "id",
  fixes: "fixId",
  forms: "id",
  processFlows: "id",
};
const tableNames = Object.keys(keys) as TableName[];

/** What a workspace is besides its records. */
export type Settings = {
  slug: string;
  name: string;
  customerId: number;
  features: string[];
  preferences: records.Preference[];
  /** Texts of the customer's own: the `language` of a sync's answer. */
  language: { dynamic?: Record<string, string>; staticOverrides?: Record<string, string> };
  /** Further fields of a sync's answer, such as `syncInterval` and `userMustLogOut`. */
  syncAnswer: Record<string, unknown>;
};

export type Seed = Partial<Settings> & {
  slug: string;
  name: string;
  /** Without an address of their own, people get one that is theirs alone. */
  people: (Omit<records.Person, "email"> & { email?: string })[];
} & { [Name in Exclude<TableName, "people">]?: Items[Name][] };

export type SavedWorkspace = {
  settings: Settings;
  sessions: [token: string, person: number][];
  tables: { [Name in TableName]?: Stored<Items[Name]>[] };
};

/** One customer's data, and what its people ask for. */
export class Workspace {
  settings: Settings;
  tables: { [Name in TableName]: Table<Items[Name]> };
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
  #expectedRefusals = new Set<string>();
  #lastChange = 0;
  #lastSync = 0;

  constructor(settings: Settings, contents: FileContents) {
    this.settings = settings;
    this.contents = contents;
    const table = (name: TableName) => [name, new Table<any>(keys[name], this.#changeTime)];
    this.tables = Object.fromEntries(tableNames.map(table));
  }

  static fromSeed(seed: Seed, contents = contentsInMemory()): Workspace {
    const { people, ...rest } = seed;
    const { customerId = 1, features = [], preferences = [], language = {}, syncAnswer = {} } = seed;
    const { slug, name } = seed;
    const workspace = new Workspace(
      { slug, name, customerId, features, preferences, language, syncAnswer },
      contents,
    );
    for (const person of people) {
      const email = `${person.name.toLowerCase().replace(/\W+/g, ".")}@${slug}.example`;
      workspace.tables.people.put({ email, language: "en-GB", locale: "en-GB", ...person });
    }
    for (const table of tableNames) {
      for (const item of (rest as any)[table] ?? []) workspace.tables[table].put(item);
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

  person(name: string): records.Person {
    const person = this.tables.people.find((one) => one.name === name);
    if (!person) throw new Error(`${name} is not in ${this.settings.name}`);
    return person;
  }

  /** The address query with which the sign-on server sends a person back to the app. */
  signInQuery(person: records.Person): string {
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

  /** Refusals with this message belong to what the test is about. */
  expectRefusal(message: string): void {
    this.#expectedRefusals.add(message);
  }

  unexpectedRefusals(): ReceivedRequest[] {
    return this.requests.filter(
      ({ status = 200, message = "", scripted }) =>
        status >= 400 && !scripted && !this.#expectedRefusals.has(message),
    );
  }
}
