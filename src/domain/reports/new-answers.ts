/*
 * Makes the base of new answers, stores those a report starts with, and tells whether any still
 * wait for the server. Flow_saveDefaultAnswers derives the starting answers for each flow and
 * marks them "pendingUpload"; Flow_hasPendingAnswers later looks for that same mark. Starting
 * answers carry the report's start date, whereas an answer given by a person is dated after the
 * newest one known.
 */
import { Util_newId } from "../../base/util/new-id.ts";
import { Flow_allElements } from "../../engine/all-elements.ts";
import { type AnswerBase, type FlowAnswer, NO_UNITS_AVAILABLE } from "../../engine/answer-model.ts";
import { Flow_buildAnswerBase } from "../../engine/answers.ts";
import type { CandidateUnit } from "../../engine/candidate-units.ts";
import { Flow_datetimeValueOf } from "../../engine/datetime.ts";
import type { FlowSection } from "../../engine/model.ts";
import { User_get } from "../../session/user.ts";
import { selectCoordinates, store } from "../../storage/legacy-state/state-store.ts";
import { flowAnswers } from "../../storage/main-db/main-db.ts";

/** What a new answer of the signed-in person starts with. The report's answers keep it the newest one. */
export function createAnswerBase(
  reportId: string,
  element: { id: string },
  oldAnswer: { id: string } | null | undefined,
  reportAnswers: Pick<FlowAnswer, "timestamp">[],
): AnswerBase {
  const { lat, lon } = selectCoordinates(store.getState());
  // Zero means that there is no earlier answer, and becomes null below. The maximum is needed
  // because the list may come in any order and may hold times ahead of this device's clock.
  const newest = reportAnswers.reduce((latest, { timestamp }) => Math.max(latest, timestamp.getTime()), 0);
  return Flow_buildAnswerBase({
    createUUID: Util_newId,
    getCoordinates: () => ({ latitude: lat, longitude: lon }),
    element,
    reportId,
    userId: User_get()!.id,
    oldAnswer,
    now: new Date(),
    newestKnown: newest ? new Date(newest) : null,
  });
}

/** Answers that a report starts with: the start date for dates, and that there are no units to select. */
export function Flow_defaultAnswers(
  reportId: string,
  flow: FlowSection,
  startDate: Date,
  units: CandidateUnit[],
  { createBase = createAnswerBase } = {},
): FlowAnswer[] {
  return Flow_allElements(flow).flatMap((element): FlowAnswer[] => {
    // A function, so that an id is made only for elements that get an answer. The start date must
    // follow the spread, or the current time from the base would stay.
    const base = () => ({
      ...createBase(reportId, element, null, []),
      timestamp: startDate,
      automaticallyGenerated: true,
    });
    if (element.type === "datetime") {
      const value = Flow_datetimeValueOf(startDate, element.selectType) ?? null;
      return [{ ...base(), type: "datetime", value }];
    }
    // One unit of a fitting type is enough to leave the choice to the person. With an empty unit
    // list every unit-select gets the marker.
    if (element.type === "unit-select" && !units.some(({ type }) => element.unitTypes.includes(type))) {
      return [{ ...base(), type: "unit-select", value: NO_UNITS_AVAILABLE }];
    }
    return [];
  });
}

export async function Flow_saveDefaultAnswers(
  reportId: string,
  startDate: Date,
  flows: FlowSection[],
  units: CandidateUnit[],
): Promise<void> {
  const answers = flows.flatMap((flow) => Flow_defaultAnswers(reportId, flow, startDate, units));
  // Each call makes new ids, so a second call for the same report would add a second set instead
  // of replacing the first.
  await flowAnswers().bulkAdd(answers.map((answer) => ({ ...answer, uploadState: "pendingUpload" })));
}

export async function Flow_hasPendingAnswers(reportId: string): Promise<boolean> {
  // The compound index finds report and state together, and the limit ends the count at the first
  // match, as only existence matters.
  const pending = flowAnswers().where("[report+uploadState]").equals([reportId, "pendingUpload"]);
  return (await pending.limit(1).count()) > 0;
}
