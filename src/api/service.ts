import type { Logger } from "../base/log/logger.ts";
import { Serv_createHttpClient } from "./http-client.ts";
import { ApiService } from "./operations.ts";

/** The server's operations with the present sign-in. */
export const httpClient = ApiService((...request) => Serv_createHttpClient()(...request));

/** The same, with each request logged by the given logger. */
export function Serv_apiWithLogger(logger: Logger): ApiService {
  return ApiService(Serv_createHttpClient({ logger }));
}
