/*
 * Makes the function through which operations reach the customer's server. A call takes its token
 * and customer, builds the address, sends the request, and then either reads the body or turns the
 * refusal into an `HttpError`. Failures along that way meet in one catch, which hands on a refused
 * token, reports the error if it deserves that, and throws it again for the caller. Sending,
 * reporting and ending the session can be replaced one by one.
 */
import { Cust_hasFeature } from "../base/config/feature-flags.ts";
import { err } from "../base/log/crash-report.ts";
import type { Logger } from "../base/log/logger.ts";
import { DS_getData } from "../base/store/get-data.ts";
import type { Customer } from "../base/store/session-records.ts";
import { requestPath } from "./address.ts";
import { exchange } from "./exchange.ts";
import { HttpError } from "./http-error.ts";
import { Serv_parseAnswer, Serv_parseLongAnswer } from "./parse-answer.ts";
import { Serv_isTokenRefused, Serv_shouldReportError } from "./refusals.ts";
import { Serv_endRefusedSession } from "./refused-session.ts";
import type { ClientOptions, RequestArgs, RequestFunction } from "./request.ts";
import { Serv_serverUrl } from "./server-url.ts";
import { unhurriedPatience } from "./silence.ts";

type Deps = {
  send: typeof exchange;
  reportError: typeof err;
  endRefusedSession: (token: string) => void;
};

/** Makes a function that sends requests to the customer's server. It never retries. */
export function Serv_createHttpClient(
  options: ClientOptions = {},
  { send = exchange, reportError = err, endRefusedSession = Serv_endRefusedSession }: Partial<Deps> = {},
): RequestFunction {
  const { logger } = options;

  return async (route, args, textFields) => {
    // A path param named `method` takes the place of the HTTP method in the tags and in the
    // decision to report. The request itself still uses `route.method`.
    const operation = String(args.params?.method ?? route.method);
    const tags = { method: operation, pattern: route.pattern };
    // Read at each call, so a new sign-in is picked up by a client made earlier. The catch below
    // uses this same constant and so hands on the token that was sent, even if the store has
    // changed meanwhile.
    const token = options.accessToken ?? DS_getData().accessToken;
    const customer = options.customer ?? DS_getData().customer;
    let errors: unknown;
    try {
      if (!token) throw new Error("cannot use httpClient unless logged in");
      logger?.log("http request sent", {}, tags);
      const path = requestPath(route.pattern, args);
      const server = Serv_serverUrl(customer);
      // Without a server's address the page's own server would answer.
      if (!server) throw new HttpError("There is no server without a customer");
      // An undefined body is sent as no body. The call's own patience goes first; otherwise a
      // client with a given token gets the unhurried one.
      const answer = await send({
        method: route.method,
        url: server + path,
        headers: headers(token, customer, logger),
        body: args.body === undefined ? undefined : JSON.stringify(args.body),
        patience: args.patience ?? (options.accessToken ? unhurriedPatience : undefined),
      });
      if (!answer.ok) {
        const refusal = readRefusal(answer.text);
        errors = refusal.errors;
        // A refusal without any words still gets a message, such as "502 Bad Gateway".
        throw new HttpError(refusal.message || `${answer.status} ${answer.statusText}`, answer.status);
      }
      logger?.log("http request success", {}, tags);
      // Awaited inside the `try`, so that an answer that cannot be read is also reported.
      return { body: await Serv_parseLongAnswer(answer.text, textFields), status: answer.status };
    } catch (thrown) {
      const error = thrown as Error;
      if (token && Serv_isTokenRefused(error)) endRefusedSession(token);
      if (Serv_shouldReportError(operation, error)) {
        const extra = { route, requestArgs: shortened(args), errors };
        // The status is undefined when no answer came.
        const allTags = error instanceof HttpError ? { ...tags, status: error.status?.toString() } : tags;
        if (logger) logger.error(error, extra, allTags);
        else reportError(error, { extra, tags: allTags });
      }
      throw error;
    }
  };
}

/**
 * The arguments for an error report, without long texts: one may be a whole photo, which is nobody's business and too
 * much to send. Log lines that cannot be sent would also come back in the report of that failure, and grow each time.
 */
function shortened(args: RequestArgs): unknown {
  // Gives false for a text within the limit, so that `||` falls back to the value itself: 1000
  // characters stay, 1001 become "1001 characters".
  const byLength = (text: string, longest: number) => text.length > longest && `${text.length} characters`;
  const shorten = (_key: string, value: unknown) =>
    (typeof value === "string" && byLength(value, 1000)) || value;
  // Each argument is measured by itself, so a huge body does not cost the report its params.
  return Object.fromEntries(
    Object.entries(args).map(([name, value]) => {
      // `JSON.stringify` gives undefined for an undefined argument, and parsing that would throw
      // inside the error handling.
      const text = JSON.stringify(value, shorten) ?? "null";
      return [name, byLength(text, 10_000) || JSON.parse(text)];
    }),
  );
}

function headers(token: string, customer: Customer | null, logger: Logger | undefined) {
  // Without the feature the log headers are left out, even if the logger has a group.
  const group = logger && Cust_hasFeature("logs/add") ? logger : undefined;
  return {
    Authorization: `Bearer ${token}`,
    "Content-Type": "application/json",
    ...(customer?.slug && { "x-qel-customer-slug": customer.slug }),
    ...(group?.logGroupId && { "x-qel-log-group-id": group.logGroupId }),
    ...(group?.logGroupName && { "x-qel-log-group-name": group.logGroupName }),
  };
}

/** The server's own words, and its list of details. */
function readRefusal(text: string): { message: string; errors?: unknown } {
  // `Object` turns null or a plain text into an object, so taking the fields cannot throw. The raw
  // text then serves as the message.
  const { message, errors } = Object(Serv_parseAnswer(text));
  return { message: message ? String(message) : text, errors };
}
