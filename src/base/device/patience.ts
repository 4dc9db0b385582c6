import { err } from "../log/crash-report.ts";
import { Util_withTimeout } from "../util/async.ts";
import { Util_second } from "../util/time.ts";

/** How long the app waits for a service of the shell. Some never answer. */
export const shellPatience = 5 * Util_second;

/** Asks for something that the app can do without. What fails or never answers is reported, and gives nothing. */
export async function askShell<Answer>(
  context: string,
  ask: () => Promise<Answer>,
  { reportError = err } = {},
): Promise<Answer | undefined> {
  try {
    return await Util_withTimeout(shellPatience, ask);
  } catch (error) {
    reportError(error, { tags: { context } });
    return undefined;
  }
}
