/*
 * Two incremental syncs run one after the other, first for activity workflows and then for flow
 * workflows, and each hands what it downloads to its own `write` step. Activity workflows go
 * straight to the workflow store, marked `adHoc`. Flow workflows may first have their images
 * cached, and writing them also moves the versions they displace into the table of old workflows.
 * The session held at the start is consulted between the two syncs and between the steps of that
 * last write, because it may end during any wait.
 */
import { Serv_send } from "../../api/server-methods.ts";
import { Serv_apiWithLogger } from "../../api/service.ts";
import { Cust_flowImageCacheEnabled } from "../../base/config/preferences.ts";
import type { Logger } from "../../base/log/logger.ts";
import { isVersionedWorkflowRef } from "../../engine/workflow-refs.ts";
import { IDB_workflowsReadMany, IDB_workflowsWrite } from "../../storage/legacy-db/repositories.ts";
import { DB_syncParams } from "../../storage/main-db/lookup.ts";
import { flowReports, oldWorkflows } from "../../storage/main-db/main-db.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { Sync_incremental } from "../../sync/incremental.ts";
import { Imag_cacheImages, Imag_workflowImageUrls } from "../../sync/pictures/image-cache.ts";
import { putRows, writeAccepted } from "../../sync/put-rows.ts";
import { holdSession, type SyncSession } from "../../sync/session.ts";
import { WF_clearWorkflows, WF_isFlowWorkflow } from "./workflow-store.ts";

/**
 * Callers can replace single entries through `deps`. Leave a key out to keep its default: the
 * spread would copy an explicit undefined over it.
 */
const collaborators = {
  incremental: Sync_incremental,
  send: Serv_send,
  // A function of the logger, because the API object is made for one logger and that is known only
  // when a sync runs.
  syncFlowWorkflows: (logger: Logger) => Serv_apiWithLogger(logger).syncFlowWorkflows,
  cacheImages: Imag_cacheImages,
};

/** Brings the workflows of visits and of flow reports up to date. Never fails. */
export async function WF_syncWorkflows(
  logger: Logger,
  deps: Partial<typeof collaborators> = {},
): Promise<void> {
  const { incremental, send, syncFlowWorkflows, cacheImages } = { ...collaborators, ...deps };
  const session = holdSession();

  logger.log("syncing activity workflows");
  await incremental({
    params: DB_syncParams("syncParamsActivityWorkflows"),
    tables: [],
    sync: async ({ lastSyncTime, teams }) => {
      const answer = await send("workflows.sync", { lastSyncTime: lastSyncTime.toISOString() });
      return { changed: answer.workflows as Workflow[], syncTime: new Date(answer.syncTime), teams };
    },
    write: ({ changed }) =>
      writeWorkflows(
        logger,
        changed.map((workflow) => ({ ...workflow, adHoc: true })),
      ),
    clear: WF_clearWorkflows(logger, (workflow) => !WF_isFlowWorkflow(workflow)),
  });
  // The session may have ended while the first sync was awaited; the flow sync is then not
  // started.
  if (!session.isCurrent()) return;

  logger.log("syncing flow workflows");
  await incremental({
    params: DB_syncParams("syncParamsFlowWorkflows"),
    tables: [],
    sync: async (cursor) => {
      const answer = await syncFlowWorkflows(logger)(cursor);
      const changed = answer.workflows;
      if (Cust_flowImageCacheEnabled()) {
        // Deleted workflows and those without a flow add no images: of three changes, one deleted
        // and one lacking `flow`, a single flow is left to search for URLs.
        const flows = changed.flatMap(({ isDeleted, flow }) => (isDeleted || !flow ? [] : flow));
        // Awaited before the rows are returned, so caching has been attempted by the time the
        // workflows are written.
        await cacheImages(Imag_workflowImageUrls(flows));
      }
      if (changed.length > 0) logger.log("downloaded flows workflows", { count: changed.length });
      return { ...answer, changed };
    },
    write: ({ changed }) => replaceVersions(logger, changed, session),
    clear: async () => {},
  });
  logger.log("syncing workflows done");
}

/** Runs without any change, too: it forgets the old versions that no report needs any more. */
async function replaceVersions(logger: Logger, changed: Workflow[], session: SyncSession): Promise<void> {
  logger.log("new versioned workflows to update", { count: changed.length });
  // Read before anything is written: afterwards the store would hold the new versions, and the
  // displaced ones could no longer be found there.
  const displaced = await displacedBy(changed);
  session.check();
  // Before the displaced ones come: somebody may be starting a report with one of them right now.
  const count = await pruneOldVersions();
  logger.log("deleted old workflows", { count });
  session.check();
  // Saved before the new versions take their place, so that a stop in between leaves a displaced
  // version in both stores and not in neither.
  await putRows(oldWorkflows(), displaced);
  logger.log("saved old workflows", { count: displaced.length });
  session.check();
  await writeWorkflows(logger, changed);
  logger.log("saved new workflows", { count: changed.length });
}

/**
 * Finds the stored flow workflows whose version differs from the incoming one of the same id. If
 * workflow 7 is stored with version 3 and arrives with version 4, the stored row is returned; if
 * it arrives with version 3 again, nothing is displaced.
 */
async function displacedBy(changed: Workflow[]): Promise<Workflow[]> {
  const versions = new Map<number, number | undefined>();
  for (const workflow of changed) {
    // Where an id occurs twice, its first flow workflow in the list sets the version to compare
    // with.
    if (!WF_isFlowWorkflow(workflow) || versions.has(workflow.id)) continue;
    versions.set(workflow.id, workflow.numberOfVersions);
  }
  const stored = await IDB_workflowsReadMany([...versions.keys()]);
  return stored.filter(
    (workflow) => WF_isFlowWorkflow(workflow) && workflow.numberOfVersions !== versions.get(workflow.id),
  );
}

function pruneOldVersions(): Promise<number> {
  // Reading the reports and deleting share one transaction over both tables, so no report can be
  // written between the two and lose the version it refers to.
  return oldWorkflows().db.transaction("rw", oldWorkflows(), flowReports(), async () => {
    const needed = new Set<string>();
    await flowReports().each(({ workflow }) => {
      // Id and version are joined to a text such as `7 3`, because a set compares arrays by
      // identity and would never find an equal pair. Reports with an unversioned reference keep no
      // old version alive.
      if (isVersionedWorkflowRef(workflow)) needed.add(`${workflow.id} ${workflow.version}`);
    });
    const stored = await oldWorkflows().toCollection().primaryKeys();
    const obsolete = stored.filter(([id, version]) => !needed.has(`${id} ${version}`));
    await oldWorkflows().bulkDelete(obsolete);
    return obsolete.length;
  });
}

function writeWorkflows(logger: Logger, workflows: Workflow[]): Promise<void> {
  return writeAccepted((rows) => IDB_workflowsWrite(logger, rows), workflows);
}
