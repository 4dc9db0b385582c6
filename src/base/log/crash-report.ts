import { Util_normaliseError } from "../util/errors.ts";
import type { CrashService } from "./crash-service.ts";
import { withoutSecrets } from "./secrets.ts";
import { type Extra, TaggedError, type Tags } from "./tagged-error.ts";
import { sendUsageEvent } from "./usage-event.ts";

type ReportOptions = { extra?: Extra; tags?: Tags };

let service: Promise<CrashService> | null = null;
let user: { id: string | null; email: string | null } = { id: null, email: null };
let tags: Tags = {};

/** Starts the sending of reports. Without an address for them nothing is ever sent. */
export function register(dsn: string, version: string, open = openOnDemand): void {
  if (service || !dsn) return;
  tags = { ...tags, version };
  service = open(dsn);
  service.catch((error) => console.error("Crash reporting is not available", error));
}

/** The client is loaded only where it is used: it costs nothing at start. */
async function openOnDemand(dsn: string): Promise<CrashService> {
  const { openCrashService } = await import("./crash-service.ts");
  return openCrashService(dsn);
}

export function userSet(id: number | string, email: string | undefined | null): void {
  user = { id: String(id), email: email ?? null };
}

export function customerSet(customerId: number, customerName: string): void {
  tags = { ...tags, customerId, customerName };
}

/** Forgets whom the reports are about. It is not the app's logout. */
export function logout(): void {
  user = { id: null, email: null };
  tags = { ...tags, customerId: null, customerName: null };
}

/** Reports an unexpected failure, whatever was thrown. Never throws itself. */
export function err(thrown: unknown, options: ReportOptions = {}): void {
  try {
    const error = Util_normaliseError(thrown);
    const report = withErrorsOwn(error, options);
    sendToSentry(error, report);
    console.error(error, report);
    // A failure of this event stays here: reported, it would send the next event, which fails again.
    sendUsageEvent("SentryError", { message: withoutSecrets(error.message) }, console.error);
  } catch (failure) {
    console.error(failure);
    sendToSentry(failure, { extra: { context: "sentry.err failed" } });
  }
}

/** `err` as an error callback. */
export function simpleError(error: unknown): void {
  err(error);
}

/** One report alone, without the console line and the usage event of `err`. */
export function sendToSentry(error: unknown, options: ReportOptions): void {
  if (isClosingConnection(error)) {
    console.log(error.name, { message: error.message });
    return;
  }
  const report = { error, extra: options.extra, tags: { ...tags, ...options.tags }, user };
  service?.then((sender) => sender.send(report)).catch(console.error);
}

/** What a `TaggedError` carries wins over what its reporter adds. */
export function withErrorsOwn<Options extends ReportOptions>(error: Error, options: Options): Options {
  if (!(error instanceof TaggedError)) return options;
  return {
    ...options,
    extra: { ...options.extra, ...error.extra },
    tags: { ...options.tags, ...error.tags },
  };
}

/** A sign-out closes the legacy database under whoever still reads it: expected, and nothing to report. */
function isClosingConnection(error: unknown): error is DOMException {
  return (
    error instanceof DOMException &&
    error.name === "InvalidStateError" &&
    error.message === "Failed to execute 'transaction' on 'IDBDatabase': The database connection is closing."
  );
}

if (typeof window !== "undefined") {
  window.addEventListener("error", (event) => simpleError(event.error));
  window.addEventListener("unhandledrejection", (event) => simpleError(event.reason));
}
