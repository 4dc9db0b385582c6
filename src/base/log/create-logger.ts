import { Cust_sendLogsDisabled } from "../config/preferences.ts";
import { sendToSentry } from "./crash-report.ts";
import { Logg_hashPath } from "./hash-path.ts";
import { ClientLogger, type LogRecord } from "./logger.ts";

let keep: (record: LogRecord) => void = () => {};

/** The main database keeps the records from the moment it is declared. */
export function keepLogRecords(store: (record: LogRecord) => void): void {
  keep = store;
}

/** Opens a log group of the app: named after the operation that opens it. */
export function createLogger(logGroupName: string): ClientLogger {
  return new ClientLogger({
    logGroupName,
    saveLog: (record) => {
      if (!Cust_sendLogsDisabled()) keep(record);
    },
    reportError: (error, extra, tags) => sendToSentry(error, { extra, tags }),
    getHashPath: Logg_hashPath,
  });
}
