import type { ApiService } from "../../../api/operations.ts";
import { QuietClientLogger } from "../../../base/log/logger.ts";
import { holdSession } from "../../../sync/session.ts";
import { beginRun, type SyncRun } from "./run.ts";

type Answers = { [Name in keyof ApiService]?: (...args: Parameters<ApiService[Name]>) => unknown };

/** What was asked of the server, and what was logged as an error. */
type Records = { requests: string[]; errors: string[] };

/** For tests: a run with a server that has no news unless told. */
export function runWithFakeServer(answers: Answers = {}): SyncRun & Records {
  const requests: string[] = [];
  const all: Answers = {
    startReport: () => ({ ongoingReportId: 70 }),
    streamAnswers: () => undefined,
    finalizeReport: () => undefined,
    cancelReport: () => undefined,
    getOngoingReportChanges: () => ({ syncTime: new Date() }),
    ...answers,
  };
  const api = Object.entries(all).map(([name, answer]) => [
    name,
    async (...args: any[]) => {
      requests.push(name);
      return (answer as (...args: any[]) => unknown)(...args);
    },
  ]);
  const errors: string[] = [];
  const logger = new QuietClientLogger();
  logger.error = (error) => {
    errors.push((error as Error).message);
    return error as Error;
  };
  return { ...beginRun(logger, holdSession(), Object.fromEntries(api)), requests, errors };
}
