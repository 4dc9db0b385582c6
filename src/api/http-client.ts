import { notBuilt } from "../shell/not-built.ts";
import type { ClientOptions, RequestFunction } from "./request.ts";

/** A function that sends requests to the customer's server. */
export function Serv_createHttpClient(_options: ClientOptions = {}): RequestFunction {
  return async () => notBuilt("Serv_createHttpClient", { body: {}, status: 200 })();
}
