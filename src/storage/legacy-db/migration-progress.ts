import { err } from "../../shell/log/crash-report.ts";

type Progress = { oldVersion: number; step: number };

const key = "legacyMigrations";

/** The version that the migrations began from and the step that comes next; nothing when none is left. */
export function readProgress(storage: Storage): Progress | undefined {
  const text = storage.getItem(key);
  return text === null ? undefined : JSON.parse(text);
}

/** Without room for it the migrations run all the same, and would begin again if the app were ended. */
export function recordProgress(storage: Storage, progress: Progress): void {
  try {
    storage.setItem(key, JSON.stringify(progress));
  } catch (error) {
    err(error, { extra: { progress } });
  }
}

export function endProgress(storage: Storage): void {
  storage.removeItem(key);
}
