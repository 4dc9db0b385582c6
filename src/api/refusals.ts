import { ErrorMessages } from "./error-messages.ts";
import { type HttpError, Serv_isHttpError } from "./http-error.ts";

const notLoggedIn = "[ERR 000001]";

/** Whether the server no longer knows the session. */
export function Serv_isTokenRefused(error: unknown): boolean {
  return Serv_isHttpError(error) && error.message.startsWith(notLoggedIn);
}

const { report } = ErrorMessages;

/** What the server says of a report that cannot be changed the way it was asked for. */
const answersAboutReports: readonly string[] = [
  report.alreadyComplete,
  report.hasBeenCancelled,
  report.notReportCollaborator,
  report.reportIsIncomplete,
  report.reportIsInvalid,
];

/** Whether the failure is the server's answer about that report: it belongs to normal work. */
export function Serv_isAnswerAboutReport(error: unknown): error is HttpError {
  return Serv_isHttpError(error) && answersAboutReports.includes(error.message);
}

const timedOut = 408;
/** The first status of gateways whose server is down. Many have numbers of their own, up to 599. */
const badGateway = 502;

/** Whether the failure is no answer of the server: none came at all, or a gateway's. It may still have done its work. */
export function Serv_isUnanswered(error: unknown): boolean {
  if (!Serv_isHttpError(error)) return false;
  const { status } = error;
  return status === undefined || status === timedOut || status >= badGateway;
}

const busy = "Server is busy";

/** Statuses that go with the moment, not with the request: the session has ended, or too many requests came at once. */
const passing: (number | undefined)[] = [401, 429];

/** Whether the server has looked at the request and does not want it: another try would end the same. */
export function Serv_isRefused(error: unknown): boolean {
  if (!Serv_isHttpError(error) || Serv_isUnanswered(error)) return false;
  return !passing.includes(error.status) && error.message !== busy;
}

/** Whether the server has turned the request down, and done nothing. After a failure of its own nobody knows. */
export function Serv_isTurnedDown(error: unknown): boolean {
  return Serv_isHttpError(error) && !Serv_isUnanswered(error) && error.status! < 500;
}

/** The answer, or nothing when the server refuses to tell. Without an answer it fails. */
export const Serv_unlessRefused = <Answer>(asked: Promise<Answer>): Promise<Answer | undefined> =>
  asked.catch((error) => {
    if (Serv_isRefused(error)) return undefined;
    throw error;
  });

/** False for refusals that belong to normal work, and for those that the caller handles. */
export function Serv_shouldReportError(operation: string, { message }: Error): boolean {
  const isExpected = message === busy || answersAboutReports.includes(message);
  return operation !== "invites.recommendUser" && !isExpected;
}
