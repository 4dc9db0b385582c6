import {
  BrowserClient,
  defaultStackParser,
  type ErrorEvent,
  makeFetchTransport,
  Scope,
} from "@sentry/browser";
import { Plat_isDevice } from "../device/host.ts";
import { settings } from "../settings.ts";
import { withoutSecrets } from "./secrets.ts";
import type { Extra, Tags } from "./tagged-error.ts";

export type CrashReport = {
  error: unknown;
  extra?: Extra;
  tags: Tags;
  user: { id: string | null; email: string | null };
};

export type CrashService = { send(report: CrashReport): void };

/**
 * A client of its own, without the service's integrations: those would report uncaught errors a second time,
 * and record console lines and addresses.
 */
export function openCrashService(dsn: string): CrashService {
  const client = new BrowserClient({
    dsn,
    release: settings.releaseId,
    integrations: [],
    stackParser: defaultStackParser,
    transport: makeFetchTransport,
    beforeSend: (event) => prepareReport(event, Plat_isDevice()),
  });
  client.init();
  return {
    send({ error, extra, tags, user }) {
      const scope = new Scope();
      scope.setClient(client);
      scope.setUser({ id: user.id ?? undefined, email: user.email ?? undefined });
      scope.setTags(tags);
      scope.setExtras(extra ?? {});
      scope.captureException(error);
    },
  };
}

type Report = Pick<ErrorEvent, "exception"> & { culprit?: string };

export function prepareReport<Event extends Report>(event: Event, isDevice: boolean): Event {
  const report: Event = JSON.parse(withoutSecrets(JSON.stringify(event)));
  if (isDevice) shortenFileNames(report);
  return report;
}

/** On a device each installation has the app's files in a folder of its own: only the names tell failures apart. */
function shortenFileNames(report: Report): void {
  if (report.exception) {
    const frames = report.exception.values?.[0]?.stacktrace?.frames ?? [];
    for (const frame of frames) {
      if (frame.filename) frame.filename = lastSegment(frame.filename);
    }
    report.culprit = frames[0]?.filename;
  } else if (report.culprit) {
    report.culprit = lastSegment(report.culprit);
  }
}

const lastSegment = (path: string) => `/${path.slice(path.lastIndexOf("/") + 1)}`;
