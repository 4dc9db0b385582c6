import type { Extra, Tags } from "./tagged-error.ts";

export type LogLevel = "error" | "info" | "log" | "warning";

export type LogRecord = {
  logLevel: LogLevel;
  logGroupId: string;
  logGroupName: string;
  timestamp: Date;
  timeDiff: number;
  message: string;
  extra?: Extra;
  tags?: Tags;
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
