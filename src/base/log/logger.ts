/*
 * Turns the lines of one operation into records, prints them and hands them to the functions that
 * the logger was made with. Plain lines share one path: build the record, print it, save it, and
 * pass whatever throws on the way to `error`. That method normalises what it gets, merges in the
 * data that the error brings, reports it and then saves it. All records of a logger share its
 * group id and count their time from its making.
 */
import { Util_normaliseError } from "../util/errors.ts";
import { Util_newId } from "../util/new-id.ts";
import { withErrorsOwn } from "./crash-report.ts";
import { withoutSecrets } from "./secrets.ts";
import type { Extra, Tags } from "./tagged-error.ts";

type LogLevel = "error" | "info" | "log" | "warning";

export type LogRecord = {
  /**
   * "warning" here is `warn` on the console; `channels` translates it.
   */
  logLevel: LogLevel;
  logGroupId: string;
  logGroupName: string;
  timestamp: Date;
  /**
   * Milliseconds since the logger was made, not since the line before.
   */
  timeDiff: number;
  message: string;
  extra?: Extra;
  tags?: Tags;
  /**
   * Null from a logger that was made without `getHashPath`.
   */
  hashpath?: string | null;
};

/** What operations need of a logger: one log group's lines. None of these ever throws. */
export type Logger = {
  readonly logGroupId: string;
  readonly logGroupName: string;
  log(message: string, extra?: Extra, tags?: Tags): void;
  info(message: string, extra?: Extra, tags?: Tags): void;
  warn(message: string, extra?: Extra, tags?: Tags): void;
  /** Gives the normalised error, so that a caught failure is logged and passed on in one step. */
  error(error: unknown, extra?: Extra, tags?: Tags): Error;
};

type LoggerOptions = {
  logGroupName: string;
  saveLog?: (record: LogRecord) => void;
  reportError?: (error: unknown, extra: Extra, tags: Tags) => void;
  getHashPath?: () => string | null | undefined;
};

/** The lines of one run of one operation. */
export class ClientLogger implements Logger {
  readonly logGroupId = Util_newId();
  readonly logGroupName: string;
  readonly startTime = Date.now();
  readonly saveLog: NonNullable<LoggerOptions["saveLog"]>;
  readonly reportError: NonNullable<LoggerOptions["reportError"]>;
  readonly getHashPath: NonNullable<LoggerOptions["getHashPath"]>;

  constructor(options: LoggerOptions) {
    this.logGroupName = options.logGroupName;
    this.saveLog = options.saveLog ?? (() => {});
    this.reportError = options.reportError ?? (() => {});
    this.getHashPath = options.getHashPath ?? (() => null);
    // Must stay last: it builds and saves a record at once, for which the fields above have to be
    // set.
    this.log("started");
  }

  log(message: string, extra?: Extra, tags?: Tags): void {
    this.#write("log", message, extra, tags);
  }

  info(message: string, extra?: Extra, tags?: Tags): void {
    this.#write("info", message, extra, tags);
  }

  warn(message: string, extra?: Extra, tags?: Tags): void {
    this.#write("warning", message, extra, tags);
  }

  error(thrown: unknown, extra?: Extra, tags?: Tags): Error {
    // Declared outside the `try` so that the `catch` can still send the data along, merged or not,
    // depending on how far things got.
    let own = { extra, tags };
    try {
      const error = Util_normaliseError(thrown);
      own = withErrorsOwn(error, own);
      const record = this.#record("error", error.message, own.extra, own.tags);
      // Reporting comes before saving. If `saveLog` then throws, the error itself is already
      // reported, and the `catch` adds a second report about the failed saving.
      this.reportError(
        error,
        { ...own.extra, log: record },
        { ...own.tags, logGroupName: this.logGroupName },
      );
      console.error(error, record);
      this.saveLog(record);
      return error;
    } catch (failure) {
      this.reportError(failure, own.extra ?? {}, own.tags ?? {});
      console.error(failure);
      return Util_normaliseError(failure);
    }
  }

  #write(logLevel: LogLevel, message: string, extra?: Extra, tags?: Tags): void {
    try {
      const record = this.#record(logLevel, message, extra, tags);
      Logg_writeConsole(record);
      this.saveLog(record);
    } catch (failure) {
      // Goes to `error`, not back to `#write`, so a `saveLog` that keeps failing is tried once
      // more and no further.
      this.error(failure);
    }
  }

  #record(logLevel: LogLevel, message: string, extra?: Extra, tags?: Tags): LogRecord {
    // One reading of the clock serves both fields, so `timestamp` is exactly `startTime` plus
    // `timeDiff`.
    const timestamp = new Date();
    return {
      logLevel,
      logGroupId: this.logGroupId,
      logGroupName: this.logGroupName,
      timestamp,
      timeDiff: timestamp.getTime() - this.startTime,
      message: withoutSecrets(message),
      extra: extra && mapTexts(extra, withoutSecrets),
      tags,
      hashpath: this.getHashPath(),
    };
  }
}

/**
 * Builds a new object, so the caller's own `extra` keeps its texts.
 */
function mapTexts(record: Extra, change: (text: string) => string): Extra {
  const changed = Object.entries(record).map(([key, value]) => [
    key,
    typeof value === "string" ? change(value) : value,
  ]);
  return Object.fromEntries(changed);
}

/** For operations that demand a logger where nothing is to be recorded. */
export class QuietClientLogger implements Logger {
  readonly logGroupId = Util_newId();
  readonly logGroupName = "QuietClientLogger";
  log(): void {}
  info(): void {}
  warn(): void {}
  error(error: unknown): Error {
    return Util_normaliseError(error);
  }
}

const channels = { error: "error", info: "info", log: "log", warning: "warn" } as const;

export function Logg_writeConsole(record: LogRecord): void {
  const { logLevel, logGroupName, message, timeDiff } = record;
  console[channels[logLevel]](`[${logGroupName}] ${message} ${timeDiff}ms`, record);
}
