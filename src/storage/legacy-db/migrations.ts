import { createLogger } from "../../base/log/create-logger.ts";
import { storePhoto } from "../main-db/store-photo.ts";
import { endProgress, readProgress, recordProgress } from "./migration-progress.ts";
import {
  addRoutesToSteps,
  allowAdHocWorkflows,
  giveReportsClientIds,
  joinAuthorNames,
  joinOwnerNames,
  type MigrationTools,
  movePhotos,
  moveRenamings,
  nameUnitsByText,
  putEventsIntoReports,
  reduceWorkflows,
  reopenVisit,
  takeProcessFlows,
} from "./migration-steps.ts";

type Migration = {
  /** It runs where the old version is below this one. */
  below: number;
  run: (tools: MigrationTools) => Promise<void>;
  context?: string;
};

const migrations = (): Migration[] => [
  { below: 600, run: takeProcessFlows, context: "failed to migrate pfs from local storage" },
  {
    below: 620,
    run: () => nameUnitsByText("unit-form", "displayUnits"),
    context: "failed to migrate unit form to uuids",
  },
  {
    below: 630,
    run: () => nameUnitsByText("report", "units"),
    context: "failed to migrate unit report to uuids",
  },
  {
    below: 640,
    run: joinAuthorNames,
    context: "failed to migrate forename and surname in timeline events",
  },
  {
    below: 640,
    run: joinOwnerNames,
    context: "failed to migrate forename and surname in location ownerships",
  },
  { below: 670, run: putEventsIntoReports },
  { below: 690, run: reduceWorkflows },
  { below: 720, run: reopenVisit },
  { below: 730, run: giveReportsClientIds },
  { below: 740, run: addRoutesToSteps },
  { below: 760, run: allowAdHocWorkflows },
  { below: 770, run: movePhotos },
  { below: 780, run: moveRenamings },
];

/**
 * Brings the rows of an older version forward, one step after another. A step that fails is logged, and the
 * next one runs. When the app is ended in between, the next start goes on from the step that was reached. So it
 * does when the end of a step cannot be recorded: then the disk is full, and the step has failed for that.
 */
export async function IDB_runAsyncMigrations(
  oldVersion: number,
  { storage = localStorage, addPhoto = storePhoto } = {},
): Promise<void> {
  const reached = (await readProgress())?.step ?? 0;
  const logger = createLogger("IDB_runAsyncMigrations");
  for (const [step, { below, run, context }] of migrations().entries()) {
    if (step < reached || oldVersion >= below) continue;
    try {
      await run({ logger, storage, addPhoto });
    } catch (error) {
      logger.error(error, {}, context ? { context } : {});
    }
    await recordProgress({ oldVersion, step: step + 1 });
  }
  await endProgress();
}
