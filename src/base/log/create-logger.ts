import { logs } from "../../storage/main-db/main-db.ts";
import { Cust_sendLogsDisabled } from "../config/preferences.ts";
import { sendToSentry } from "./crash-report.ts";
import { Logg_hashPath } from "./hash-path.ts";
import { ClientLogger, type LogRecord } from "./logger.ts";

/** Opens a log group of the app: named after the operation that opens it. */
export function createLogger(logGroupName: string): ClientLogger {
  return new ClientLogger({
    logGroupName,
    saveLog,
    reportError: (error, extra, tags) => sendToSentry(error, { extra, tags }),
    getHashPath: Logg_hashPath,
  });
}

function saveLog(record: LogRecord): void {
  if (!Cust_sendLogsDisabled()) void logs().add(record);
}
