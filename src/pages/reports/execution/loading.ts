import type { Logger } from "../../../base/log/logger.ts";
import { Util_sleep } from "../../../base/util/async.ts";
import type { ReportUpdate } from "../../../domain/reports/report-updates.ts";
import type { ExecutionPageReport } from "../../../domain/reports/shown-report.ts";
import { Flow_allFlowUnitIds } from "../../../engine/candidate-units.ts";
import type { UploadRecord } from "../../../storage/rows/upload.ts";
import { Uplo_mergeUploads } from "../../../sync/uploads/lists.ts";
import { type Execution, stayCheck } from "./execution.ts";
import { applyUpdate } from "./live-updates.ts";
import { placeOfSubTask } from "./sections.ts";
import { followTitle } from "./title.ts";

const manyUnits = 1000;

/** Loads the page and follows what changes. Gives the function that ends both. Failures show in the loads. */
export function enterReport(execution: Execution, initialScrollTop?: number | null): () => void {
  const { store, services } = execution;
  const updates = heldBack((update: ReportUpdate) => applyUpdate(execution, update));
  const uploads = heldBack((changed: UploadRecord[]) =>
    store.loads.uploads.update((known) => Uplo_mergeUploads(known, changed)),
  );
  const unfollow = [services.followReport(updates.take), services.followUploads(uploads.take)];
  const onLoaded = () => {
    updates.release();
    uploads.release();
  };
  followTitle(execution);
  void load(execution, onLoaded, initialScrollTop).catch(() => {}); // told by the load that failed
  return () => {
    execution.isLeft = true;
    store.cancelLoads();
    for (const end of unfollow) end();
  };
}

/** Holds changes back until the load is over: it may have read what was there before them. */
function heldBack<Change>(handle: (change: Change) => unknown) {
  let waiting: Change[] | null = [];
  return {
    take: (change: Change) => void (waiting ? waiting.push(change) : handle(change)),
    release: () => {
      const changes = waiting ?? [];
      waiting = null;
      for (const change of changes) handle(change);
    },
  };
}

async function load(
  execution: Execution,
  onLoaded: () => void,
  initialScrollTop?: number | null,
): Promise<void> {
  const { store, services } = execution;
  const { loads } = store;
  const about = { reportClientId: services.reportId };
  const logger = services.deps.createLogger("ExecutionPage.componentDidMount");
  const isHere = stayCheck(execution);

  const early = Promise.all([
    loads.answers.trigger(services.fetchAnswers),
    loads.filesMetaData.trigger(services.fetchFilesMetaData),
    loads.uploads.trigger(services.fetchUploads),
  ]);
  early.catch(() => {}); // it may fail while the report is being waited for
  const report = await loads.report.trigger(services.fetchReport);
  if (execution.isLeft || !report) return;
  logger.log("report loaded", about);

  await Promise.all([early, loadAround(execution, logger, report)]);
  if (execution.isLeft) return;
  onLoaded();
  logger.log("data loaded", about);

  if (isHere()) returnFromSubTask(execution, report);
  if (initialScrollTop != null) {
    await Util_sleep(300); // pictures above have their sizes by then
    if (isHere()) store.change({ target: { scrollTop: initialScrollTop } });
  }
  logger.log("success", about);
}

function loadAround({ store, services }: Execution, logger: Logger, report: ExecutionPageReport) {
  const { subject, workflows, userProfiles } = store.loads;
  const { subjectUnitId, flow } = report;
  return Promise.all([
    subject.trigger(async () => (subjectUnitId == null ? null : services.fetchUnit(logger, subjectUnitId))),
    workflows.trigger(() => services.fetchWorkflows(flow)),
    userProfiles.trigger(services.fetchUserProfiles),
  ]);
}

/** Loads the units to choose from. Elements that offer units call this when they come into view. */
export function loadUnits({ store, services }: Execution): void {
  const { allUnits, report } = store.loads;
  if (store.getState().allUnits.status !== "not-triggered") return;
  const unitIds = Flow_allFlowUnitIds(report.mustGet()!.flowUnitIds);
  const load = async () => {
    if (unitIds.length > manyUnits) await Util_sleep(400); // the section shows first
    return services.fetchUnitsByIds(unitIds);
  };
  allUnits.trigger(load).catch(() => {}); // told where the units would be
}

/** Shows the element that lists the sub-task, in whichever section it is. */
function returnFromSubTask({ store, services, place }: Execution, report: ExecutionPageReport): void {
  const { sectionId, comingFromSubTask } = place;
  if (!comingFromSubTask) return;
  const found = placeOfSubTask(report.flow, store.loads.answers.mustGet(), comingFromSubTask);
  if (!found) return;
  if (found.sectionId === sectionId) store.change({ target: { elementId: found.elementId } });
  else services.routeToExecutionPage(report.id, { sectionId: found.sectionId, comingFromSubTask });
}
