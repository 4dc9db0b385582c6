import type { Logger } from "../base/log/logger.ts";
import type { Customer } from "../base/store/session-records.ts";
import type { Patience } from "./silence.ts";

export type ApiRoute = {
  method: "GET" | "POST" | "PUT" | "PATCH" | "DELETE";
  /** Path parameters stand as a colon and their name: "/api/actions/:id". */
  pattern: `/api/${string}`;
};

type QueryValue = string | number | boolean | Date;

export type RequestQuery = Record<string, QueryValue | readonly QueryValue[] | null | undefined>;

export type RequestArgs = {
  params?: Record<string, unknown>;
  body?: unknown;
  query?: RequestQuery;
  /** After that long without a sign of the server the request is given up. */
  patience?: Patience;
};

type Response = { body: any; status: number };

/** The last argument names fields of the answer that people write: they stay text, also when they look like a time. */
export type RequestFunction = (
  route: ApiRoute,
  args: RequestArgs,
  textFields?: readonly string[],
) => Promise<Response>;

/** What is left out is taken from the present sign-in when a request starts. */
export type ClientOptions = {
  accessToken?: string;
  customer?: Customer;
  logger?: Logger;
};
