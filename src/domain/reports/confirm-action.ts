import type { ActionConfirmation } from "../../api/wire.ts";
import type { FlowActionReport } from "../../storage/rows/flow-action-report.ts";

type SentAnswer = { value?: { type?: string } };

/** The answer as `confirmAction` takes it. Photos that still wait have no place on an action. */
export function Flow_toConfirmActionAnswer<Answer extends SentAnswer>(answer: Answer): Answer {
  if (answer.value?.type === "pendingPhotos") {
    throw new Error("Should not have pendingPhoto answers on an action report");
  }
  return answer;
}

/** A completed text action as the server confirms it. */
export function Flow_toConfirmation(report: FlowActionReport): ActionConfirmation {
  const { id, coordinates, scheduledInstance, startDate, completedDate, answers = [] } = report;
  const [team] = scheduledInstance.teams ?? [];
  return {
    clientId: id,
    coordinates: { lat: coordinates?.lat || 0, lon: coordinates?.lon || 0 },
    scheduledInstance: scheduledInstance.id,
    startDate,
    endDate: completedDate,
    answers: answers.map(Flow_toConfirmActionAnswer),
    ...(team && { teamDoneFor: team.id }),
  };
}
