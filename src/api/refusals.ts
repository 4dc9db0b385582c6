import { ErrorMessages } from "./error-messages.ts";
import { Serv_isHttpError } from "./http-error.ts";

const notLoggedIn = "[ERR 000001]";

/** Whether the server no longer knows the session. */
export function Serv_isTokenRefused(error: unknown): boolean {
  return Serv_isHttpError(error) && error.message.startsWith(notLoggedIn);
}

/** Not for refusals that belong to normal work, and for those that their caller handles. */
export function Serv_shouldReportError(operation: string, { message }: Error): boolean {
  const { report } = ErrorMessages;
  const expected = [
    "Server is busy",
    report.alreadyComplete,
    report.hasBeenCancelled,
    report.notReportCollaborator,
    report.reportIsIncomplete,
    report.reportIsInvalid,
  ];
  return operation !== "invites.recommendUser" && !expected.includes(message);
}
