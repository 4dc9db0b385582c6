import type { BodyOf, OperationName } from "../operations.ts";
import type { Person } from "../records.ts";
import type { ReplyTo } from "../replies.ts";
import type { Workspace } from "../workspace.ts";

export type Call<Name extends OperationName> = {
  params: Record<string, string>;
  query: Record<string, any>;
  body: BodyOf<Name>;
  workspace: Workspace;
  person: Person;
  /** Where the object storage listens. */
  storageAddress: string;
};

/** Operations that belong together; what a function returns goes out as JSON. */
export type Area = { [Name in OperationName]?: (call: Call<Name>) => ReplyTo<Name> };
export type Handlers = { [Name in OperationName]: (call: Call<Name>) => unknown };
