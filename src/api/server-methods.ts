import { Serv_createHttpClient } from "./http-client.ts";
import type { ApiRoute, ClientOptions } from "./request.ts";

const route: ApiRoute = { method: "POST", pattern: "/api/websocket/:method" };

export type Credentials = Pick<ClientOptions, "accessToken" | "customer">;

/** Calls a server method by its dotted name. Credentials that are given replace those of the present sign-in. */
export async function Serv_send<Result = any>(
  method: string,
  parameters: object,
  credentials: Credentials = {},
): Promise<Result> {
  const { body } = await Serv_createHttpClient(credentials)(route, { params: { method }, body: parameters });
  return body;
}
