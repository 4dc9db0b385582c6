/*
 * Describes a crash report and the service that takes it; tags are required, extra details are
 * not.
 */
import type { Extra, Tags } from "./tagged-error.ts";

export type CrashReport = {
  error: unknown;
  extra?: Extra;
  tags: Tags;
  user: { id: string | null; email: string | null };
};

export type CrashService = { send(report: CrashReport): void };

export async function openSentry(_dsn: string): Promise<CrashService> {
  return { send: () => {} };
}
