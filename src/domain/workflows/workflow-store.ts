import { isOnline } from "../../api/is-online.ts";
import type { ApiService } from "../../api/operations.ts";
import { Serv_apiWithLogger } from "../../api/service.ts";
import { Cust_isSingleLocationMode } from "../../base/config/preferences.ts";
import type { Logger } from "../../base/log/logger.ts";
import { Util_mapBy } from "../../base/util/collections.ts";
import { isAdHocWorkflowRef, isVersionedWorkflowRef } from "../../engine/workflow-refs.ts";
import { I18N_slugRecord } from "../../i18n/translate.ts";
import {
  IDB_workflowRead,
  IDB_workflowsDelete,
  IDB_workflowsReadAll,
  IDB_workflowsReadMany,
} from "../../storage/legacy-db/repositories.ts";
import { oldWorkflows } from "../../storage/main-db/main-db.ts";
import type { WorkflowReference } from "../../storage/rows/flow-report.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { IDB_change } from "../../storage/transaction.ts";
import { Imag_cacheImages, Imag_workflowImageUrls } from "../../sync/pictures/image-cache.ts";
import { holdSession } from "../../sync/session.ts";
import type { SyncFlowWorkflow } from "./flow-workflow.ts";

/** Tells a workflow of sections and steps from one of a location visit. */
export function WF_isFlowWorkflow(workflow: Workflow): workflow is SyncFlowWorkflow {
  return !!workflow.flow;
}

/** An operation that deletes the workflows of one kind. */
export function WF_clearWorkflows(
  logger: Logger,
  isObsolete: (workflow: Workflow) => boolean,
): () => Promise<void> {
  return async () => {
    logger.warn("deleting all workflows");
    const obsolete = (await IDB_workflowsReadAll()).filter(isObsolete);
    await IDB_workflowsDelete(
      logger,
      obsolete.map(({ id }) => id),
    );
  };
}

/** The newest version on the device, its name in the customer's own words. Null when missing, or deleted. */
export async function WF_getWorkflow(
  logger: Logger,
  workflowId: number,
  { includeDeleted = false } = {},
): Promise<Workflow | null> {
  try {
    return usable(logger, workflowId, await IDB_workflowRead(workflowId), includeDeleted);
  } catch (error) {
    logger.error(error);
    return null;
  }
}

function usable(
  logger: Logger,
  workflowId: number,
  workflow: Workflow | undefined,
  includeDeleted: boolean,
): Workflow | null {
  if (workflow && (includeDeleted || !workflow.isDeleted)) return I18N_slugRecord(workflow);
  logger.warn(workflow ? "not returning deleted workflow" : "cannot find workflow", { workflowId });
  return null;
}

/** One place for each id. */
export async function WF_getWorkflows(
  logger: Logger,
  workflowIds: readonly number[],
  includeDeleted = true,
): Promise<(Workflow | null)[]> {
  try {
    const stored = Util_mapBy(await IDB_workflowsReadMany(workflowIds), "id");
    return workflowIds.map((id) => usable(logger, id, stored.get(id), includeDeleted));
  } catch (error) {
    logger.error(error);
    return workflowIds.map(() => null);
  }
}

/**
 * The version that a report runs, from the device if it is there. Null when that version has no flow; fails when
 * it cannot be had.
 */
export async function WF_resolveWorkflow(
  logger: Logger,
  reference: WorkflowReference | Workflow,
  { online = isOnline, fetchVersion = WF_fetchWorkflowVersion } = {},
): Promise<SyncFlowWorkflow | null> {
  const { id: workflowId, version: workflowVersion } = reference;
  if (isAdHocWorkflowRef(reference)) {
    logger.warn("can't resolve reference for inlined workflow", { workflowId });
    return reference as SyncFlowWorkflow;
  }
  const stored = await findStoredVersion(logger, reference);
  if (stored) return flowOrNull(stored);

  const wanted = { workflowId, workflowVersion };
  if (!(await online())) throw logger.error("cannot find workflow", wanted);
  const fetched = await fetchVersion(logger, reference);
  // A sync may have brought it meanwhile: then none is fetched.
  const found = fetched ? I18N_slugRecord(fetched) : await findStoredVersion(logger, reference);
  if (!found) throw logger.error("failed to find missing workflow version", wanted);
  logger.log("found missing workflow version", wanted);
  return flowOrNull(found);
}

async function findStoredVersion(
  logger: Logger,
  { id: workflowId, version: workflowVersion }: WorkflowReference,
): Promise<Workflow | null> {
  const wanted = { workflowId, workflowVersion };
  const current = await WF_getWorkflow(logger, workflowId, { includeDeleted: true });
  if (!current) {
    logger.warn("failed to find workflow in workflows table", wanted);
  } else if (current.numberOfVersions === workflowVersion) {
    logger.log("found the right workflow version in workflows table", { workflowId });
    return current;
  }
  const old = await readOldVersion(workflowId, workflowVersion);
  if (old) {
    logger.log("found the right workflow version in old workflows table", { workflowId });
    return I18N_slugRecord(old);
  }
  logger.warn("failed to find workflow in old workflows table", wanted);
  return null;
}

/** The same for lists, tiles and syncs, which wait for no server: it takes only what the device has. */
export function WF_resolveStoredWorkflow(
  logger: Logger,
  reference: WorkflowReference | Workflow,
): Promise<SyncFlowWorkflow | null> {
  return WF_resolveWorkflow(logger, reference, { online: async () => false });
}

async function readOldVersion(id: number, version: number | undefined): Promise<Workflow | undefined> {
  return version === undefined ? undefined : oldWorkflows().get([id, version]);
}

function flowOrNull(workflow: Workflow): SyncFlowWorkflow | null {
  return WF_isFlowWorkflow(workflow) ? workflow : null;
}

/** Brings a version that the device lacks, and gives it. Null when it was there, or did not come. Never fails. */
export async function WF_fetchWorkflowVersion(
  logger: Logger,
  workflowReference: WorkflowReference | Workflow,
  {
    api = Serv_apiWithLogger(logger),
    cacheImages = Imag_cacheImages,
  }: { api?: Pick<ApiService, "getWorkflow">; cacheImages?: typeof Imag_cacheImages } = {},
): Promise<Workflow | null> {
  const session = holdSession();
  try {
    if (!isVersionedWorkflowRef(workflowReference)) return null;
    const { id, version } = workflowReference;
    if ((await IDB_workflowRead(id))?.numberOfVersions === version) return null;
    if (await readOldVersion(id, version)) return null;

    session.check();
    const { workflow } = await api.getWorkflow(id, version, true);
    session.check();
    const fetched = {
      ...workflow,
      name: workflow.name.text,
      adHoc: false, // started only as the newest version, which the sync brings
      numberOfVersions: version,
    } as Workflow;
    const current = await IDB_change<Workflow>("activities", id, (stored) => (stored ? undefined : fetched));
    if (current !== fetched) await oldWorkflows().put(fetched);

    if (Cust_isSingleLocationMode() && fetched.flow) {
      await cacheImages(Imag_workflowImageUrls([fetched.flow]));
    }
    logger.log("saved workflow version to idb", { workflowId: id, workflowVersion: version });
    return fetched;
  } catch (error) {
    if (session.isCurrent()) logger.error(error, { workflowReference });
    return null;
  }
}
