import { Serv_isHttpError } from "../../api/http-error.ts";
import { Serv_isRefused } from "../../api/refusals.ts";
import { Util_hour, Util_minute, Util_second } from "../../base/util/time.ts";

export const longestWait = Util_hour;

/** The first attempt that is followed by the longest wait. */
const firstHourly = 103;

/** How long the upload waits after so many failed attempts in a row, or nothing when it is given up. */
export function waitAfter(failCount: number): number | undefined {
  if (failCount <= 30) return Util_minute;
  if (failCount < firstHourly) return 10 * Util_minute;
  if (failCount <= 150) return longestWait;
  return undefined;
}

/** How long it waits after so many attempts in a row that nobody answered, though the server could be reached. */
export function waitUnanswered(count: number): number {
  return Math.min(5 * Util_second * 1.2 ** (count - 1), Util_minute);
}

/**
 * Days until the owner of an ended session signs in again must not use up the attempts: only a refusal of the file
 * counts beyond the first hourly wait.
 */
export function countFailure(error: unknown, earlier = 0): number {
  const concernsFile = !Serv_isHttpError(error) || Serv_isRefused(error);
  return concernsFile || earlier < firstHourly ? earlier + 1 : earlier;
}
