import { createLogger } from "../../../../base/log/create-logger.ts";
import type { Logger } from "../../../../base/log/logger.ts";
import { Util_filterAsync } from "../../../../base/util/async.ts";
import { keptCredentials } from "../../../../session/kept-credentials.ts";
import { presentOwner, type WorkOwner } from "../../../../session/work-owner.ts";
import { Util_hasMetaNew } from "../../../../storage/legacy-db/meta-flags.ts";
import {
  IDB_calendarEventsReadAll,
  IDB_filesReadAll,
  IDB_locationTimelineEventsReadAll,
  IDB_reportsReadAll,
  IDB_smartDatasReadAll,
} from "../../../../storage/legacy-db/repositories.ts";
import { DB_syncParams } from "../../../../storage/main-db/lookup.ts";
import { flowActionReports, flowReports, photos, posts } from "../../../../storage/main-db/main-db.ts";
import type { CalendarEvent } from "../../../../storage/rows/calendar-event.ts";
import type { FlowReport } from "../../../../storage/rows/flow-report.ts";
import type { CompletedWork } from "../../../../storage/rows/kept-work.ts";
import { Flow_hasPendingAnswers } from "../../../reports/new-answers.ts";
import { Rpts_prepareReportsForUpload } from "../../../visits/prepare-reports.ts";
import { legacyRows, unsentEventOfVisit } from "./save-in-progress-data.ts";
import { copyCompleted, copyInProgress, idsOf, needsToken } from "./saved-copies.ts";

/** Copies finished work that still has to be sent to where it outlives a sign-out. */
export async function Devi_saveCompletedData(owner: WorkOwner = presentOwner()): Promise<void> {
  const logger = createLogger("Devi_saveCompletedData");
  try {
    await copyReports(owner, logger);
    const save = (type: CompletedWork["type"], rows: readonly unknown[]) =>
      copyCompleted(
        owner,
        rows.map((value) => ({ type, value }) as CompletedWork),
      );
    await save("flow-report", await unsentFinishedReports());
    await save("post", await unsentPosts());
    await save(
      "non-workflow-action-report",
      await flowActionReports().where({ status: "completed" }).toArray(),
    );
    // One by one: together they may not fit into the memory.
    for (const fileName of await photos().where({ status: "pendingUpload" }).primaryKeys()) {
      await save("photo", [await photos().get(fileName)].filter(Boolean));
    }
    await save(
      "smart-data",
      (await IDB_smartDatasReadAll()).filter(({ meta }) => meta),
    );
    await save("location-timeline-event", await newTimelineEvents());
    const eventOfVisit = await unsentEventOfVisit();
    await save(
      "calendar-event",
      (await IDB_calendarEventsReadAll()).filter((event) => isToSend(event) && event.id !== eventOfVisit?.id),
    );
    if (owner.accessToken && (await needsToken(idsOf(owner)))) {
      await keptCredentials.set(idsOf(owner), owner.customer.domainName, owner.accessToken);
    }
  } catch (error) {
    throw logger.error(error);
  }
}

async function copyReports(owner: WorkOwner, logger: Logger): Promise<void> {
  const prepared = (await Rpts_prepareReportsForUpload(logger)).filter(
    ({ reportToSave }) => reportToSave.event,
  );
  await copyCompleted(
    owner,
    prepared.map(({ reportToSend, reportToSave }) => ({
      type: "report",
      value: { report: reportToSend, calendarEvent: reportToSave.event },
    })),
  );

  // Reports that cannot be sent as they are, say for want of their planned visit, are kept with the work in progress.
  const ready = new Set(prepared.map(({ reportToSave }) => reportToSave.reportId));
  const unready = (await IDB_reportsReadAll()).filter((one) => !one.uploaded && !ready.has(one.reportId));
  if (unready.length === 0) return;
  await copyInProgress(owner, [
    ...legacyRows("reports", unready),
    ...legacyRows("files", await IDB_filesReadAll()),
  ]);
}

/** The finished shared reports that the server lacks. Sub-tasks go with the report that they were started from. */
async function unsentFinishedReports(): Promise<{ id: string }[]> {
  const finished = await flowReports().where({ status: "completed" }).toArray();
  const unsent = await Util_filterAsync(
    async ({ id, collaborators, parentClientId, uploadState }: FlowReport) =>
      !!collaborators &&
      !parentClientId &&
      (uploadState !== "uploaded" || (await Flow_hasPendingAnswers(id))),
  )(finished);
  return unsent.map(({ id }) => ({ id }));
}

/** What waits of a report's post is no more than the count of a comment, which the server has. */
async function unsentPosts() {
  const cursor = await DB_syncParams("syncParamsPosts").get();
  const unsent = posts()
    .where({ status: "pendingSync" })
    .filter(({ contentType }) => contentType !== "report");
  return (await unsent.primaryKeys()).map((id) => ({ id, ...cursor }));
}

async function newTimelineEvents() {
  const timelines = await IDB_locationTimelineEventsReadAll();
  return timelines
    .map(({ id, events }) => ({ id, events: events.filter(Util_hasMetaNew) }))
    .filter(({ events }) => events.length > 0);
}

/** Whether the server has to hear of the event. */
function isToSend({ onlineId, meta }: CalendarEvent): boolean {
  if (onlineId == null) return !!meta;
  return !!(meta?.updated || meta?.delete);
}
