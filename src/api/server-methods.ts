import { Serv_createHttpClient } from "./http-client.ts";
import { HttpError } from "./http-error.ts";
import type { ApiRoute, ClientOptions } from "./request.ts";
import { type Patience, watchedPatience } from "./silence.ts";

const route: ApiRoute = { method: "POST", pattern: "/api/websocket/:method" };

/** What people write into the records that more than one method answers with. */
const written = ["name", "title", "text", "description", "label", "key", "value", "note", "notes"];

/** Fields of a method's result that stay text, also when somebody typed a time there. */
const textFields: Record<string, readonly string[]> = {
  "sync.v2": [...written, "data", "dynamic", "staticOverrides"],
  "forms.getAll": written,
  "buzz.getFixes": written,
  "v2.processFlow.getAll": written,
  "workflows.sync": written,
  "v2.smartData.get": written,
  "v2.reports.get": written,
  "v2.timeline.getAll": ["item"],
  "posts.sync": [...written, "reportTitle", "reportWorkflowName"],
  "posts.get": [...written, "reportTitle", "reportWorkflowName"],
  "locations.search": written,
  "locations.getLocationsInRadius": written,
  "serverPreferences.get": ["data"],
  "user.syncProfiles": ["name"],
  // The person's record is stored as the server writes it.
  "user.get": ["user"],
};

const hasId = ({ id }: Record<string, any>) => id != null;

/**
 * What the answers of some methods must hold. A gateway may answer with an empty page: it would read as "no planned
 * visit left" or "nothing has changed".
 */
const contents: Record<string, (answer: Record<string, any>) => boolean> = {
  "user.get": ({ user }) => user?.id != null,
  "v2.calendar.get": ({ events }) => Array.isArray(events),
  "sync.v2": ({ result, time }) => !!result && !!time && !Number.isNaN(new Date(time).getTime()),
  "forms.getAll": () => true,
  "buzz.getFixes": () => true,
  "v2.processFlow.getAll": () => true,
  "serverPreferences.get": () => true,
  "calendar.add": hasId,
  "v2.reports.add": hasId,
  "v2.smartData.add": hasId,
};

export type Credentials = Pick<ClientOptions, "accessToken" | "customer">;

/** Calls a server method by its dotted name. Credentials that are given replace those of the present sign-in. */
export async function Serv_send<Result = any>(
  method: string,
  parameters: object,
  credentials: Credentials = {},
  patience?: Patience,
): Promise<Result> {
  const request = Serv_createHttpClient(credentials);
  const args = { params: { method }, body: parameters, patience };
  const { body } = await request(route, args, textFields[method]);
  const isWhole = contents[method];
  if (isWhole && !(body && typeof body === "object" && isWhole(body))) {
    throw new HttpError(`The answer to ${method} lacks its content`);
  }
  return body;
}

/** The same for an answer that somebody waits for in front of a page. Asked again, the server must do nothing twice. */
export function sendWatched<Result = any>(method: string, parameters: object): Promise<Result> {
  return Serv_send(method, parameters, {}, watchedPatience);
}
