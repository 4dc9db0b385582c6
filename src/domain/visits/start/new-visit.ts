/*
 * Builds the record of a new visit, writes it to the device and can take it away again. Building
 * gathers everything into one bundle; storing takes that bundle whole, so the default answers come
 * from the very flows and candidates that gave the visit its flow unit ids. The client id made
 * while building ties the answers to the visit, and discarding finds them by it.
 */
import { Util_isoDateNow, Util_isoDateString } from "../../../base/util/date-value.ts";
import { E2E_OpenReportSaved } from "../../../base/window-events.ts";
import { type CandidateUnit, Flow_flowUnitIds } from "../../../engine/candidate-units.ts";
import type { FlowSection } from "../../../engine/model.ts";
import { Rpts_createClientId } from "../../../storage/legacy-db/report-ids.ts";
import { IDB_actionTypesReadAll, IDB_procedureRead } from "../../../storage/legacy-db/repositories.ts";
import { selectCoordinates, store } from "../../../storage/legacy-state/state-store.ts";
import { DB_handle, flowAnswers, openReports } from "../../../storage/main-db/main-db.ts";
import { openReportKey, Rpts_openReportDelete } from "../../../storage/main-db/open-report.ts";
import type { CalendarEvent } from "../../../storage/rows/calendar-event.ts";
import type { Location } from "../../../storage/rows/location.ts";
import type { OpenReport } from "../../../storage/rows/open-report.ts";
import type { ActivityWorkflow } from "../../../storage/rows/workflow.ts";
import { Flow_saveDefaultAnswers } from "../../reports/new-answers.ts";
import type { ScheduledInstanceView } from "../../todo/scheduled-instances.ts";
import { fetchCandidateUnits } from "../../workflows/candidate-units.ts";
import { stepsAtStart } from "../step-order.ts";
import { WF_isFlowType } from "../step-types.ts";
import { Acti_cancelCurrentActivity, Acti_deleteStepResults } from "../visit.ts";

type Origin = {
  scheduledInstance?: ScheduledInstanceView | null;
  teamDoneFor?: number | null;
  originReport?: number | null;
};

/**
 * The flows and candidates travel beside the visit because they are not part of its stored row,
 * yet the default answers need them.
 */
type NewVisit = { visit: OpenReport; flows: FlowSection[]; candidates: CandidateUnit[] };

export async function newVisit(
  location: Location,
  calendarEvent: CalendarEvent,
  workflow: ActivityWorkflow,
  { scheduledInstance: instance, teamDoneFor, originReport }: Origin,
): Promise<NewVisit> {
  const activities = stepsAtStart(workflow.activities);
  const steps = new Set(activities.map(({ id }) => id));
  // The visit carries its own copy of the types of its steps, in the order they were read, not
  // that of the steps.
  const actionTypes = (await IDB_actionTypesReadAll()).filter(({ id }) => steps.has(id));
  const flows = actionTypes.flatMap((step) => (WF_isFlowType(step) && step.flow ? step.flow : []));
  const candidates = await fetchCandidateUnits(flows);
  // The event must have its campaign by now, as the procedure is read by it. Without a scheduled
  // instance, teams become null and showOverdue false. With no flows, flowUnitIds is an empty
  // object.
  const visit: OpenReport = {
    clientId: Rpts_createClientId(),
    startDate: Util_isoDateNow(),
    actionTypes,
    calendarEvent,
    location,
    procedure: await IDB_procedureRead(calendarEvent.campaign!),
    workflow: { ...workflow, activities },
    scheduledInstance: instance?.id,
    dueDate: instance ? Util_isoDateString(instance.dueDate.toISOString()) : undefined,
    teams: instance?.teams ?? null,
    showOverdue: instance?.showOverdue ?? false,
    exhaustiveAnswers: {},
    description: instance?.description,
    teamDoneFor,
    origin: originReport,
    flowUnitIds: Object.assign({}, ...flows.map((flow) => Flow_flowUnitIds(candidates, flow))),
    ...selectCoordinates(store.getState()),
  };
  return { visit, flows, candidates };
}

/** Opens the visit with the answers that its flows start with. What an earlier one may have left goes first. */
export async function storeVisit({ visit, flows, candidates }: NewVisit): Promise<void> {
  // Both deletions come before the transaction and outside it: if storing fails, the earlier visit
  // is not restored.
  await Rpts_openReportDelete();
  await Acti_deleteStepResults();
  // One transaction over both tables: if the default answers fail, the visit is not stored either.
  await DB_handle().transaction("rw", [openReports(), flowAnswers()], async () => {
    await openReports().put(visit, openReportKey);
    await Flow_saveDefaultAnswers(visit.clientId, new Date(visit.startDate.value), flows, candidates);
  });
  E2E_OpenReportSaved();
}

/** For a visit that could not be opened after all. */
export async function discardVisit({ clientId }: OpenReport): Promise<void> {
  await Acti_cancelCurrentActivity();
  // Selecting by the client id leaves the answers of other reports alone.
  await flowAnswers().where({ report: clientId }).delete();
}
