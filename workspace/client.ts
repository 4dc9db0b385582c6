/*
 * Opens one session for a named person and returns a function that runs operations over HTTP. Verb
 * and path come from the table of operations, the placeholders in the path are filled from the
 * params, and a refusal is thrown as an error with its status and message.
 */
import { type OperationName, operations } from "./operations.ts";
import type { Servers } from "./servers.ts";
import type { Workspace } from "./workspace.ts";

type Arguments = { params?: Record<string, string>; query?: Record<string, string>; body?: object };

/** Asks the customer's server as the app does, in the name of one person: for tests without the app. */
export function clientOf(servers: Servers, workspace: Workspace, name: string) {
  const token = workspace.startSession(workspace.person(name).id);
  const headers = {
    Authorization: `Bearer ${token}`,
    "Content-Type": "application/json",
    "x-qel-customer-slug": workspace.settings.slug,
  };
  return async (
    operation: OperationName,
    { params = {}, query = {}, body }: Arguments = {},
  ): Promise<any> => {
    const { verb, path } = operations.find((one) => one.name === operation)!;
    const filled = path.replace(/:(\w+)/g, (_, key) => params[key] ?? "");
    const address = `http://127.0.0.1:${servers.ports.customer}${filled}?${new URLSearchParams(query)}`;
    const response = await fetch(address, { method: verb, headers, body: body && JSON.stringify(body) });
    const text = await response.text();
    // Some answers are plain text, such as the empty one for a missing result; those are returned
    // as they are.
    const answer = text.startsWith("{") || text.startsWith("[") ? JSON.parse(text) : text;
    if (!response.ok) throw new Error(`${response.status} ${answer.message}`);
    return answer;
  };
}
