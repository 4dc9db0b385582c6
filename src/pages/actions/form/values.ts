import type { UserProfile } from "../../../base/store/session-records.ts";
import { Util_dayText, Util_endOfTomorrow, Util_isPast, Util_isValidDate } from "../../../base/util/dates.ts";
import type { Campaign } from "../../../storage/rows/campaign.ts";
import type { Team } from "../../../storage/rows/team.ts";
import type { Workflow } from "../../../storage/rows/workflow.ts";

/** What people enter about a follow-up action. */
export type ActionFormValues = {
  assignedTo: UserProfile | Team | null;
  /** Invalid while the field is empty. */
  date: Date;
  isDateChanged?: boolean;
  description: string;
  isWorkflowAsked?: boolean;
  workflow?: Workflow;
  procedure?: Campaign;
};

export const newAction = (): ActionFormValues => ({
  assignedTo: null,
  date: Util_endOfTomorrow(),
  description: "",
});

/** An action that is overdue can still be changed: only a new date has to lie ahead. */
export function isComplete({ assignedTo, description, date, isDateChanged }: ActionFormValues): boolean {
  return (
    !!assignedTo && description !== "" && (!isDateChanged || (Util_isValidDate(date) && !Util_isPast(date)))
  );
}

/** The end of that day on this device. Takes what a date field gives. */
export const endOfDay = (day: string): Date => new Date(`${day}T23:59:59.999`);

/** The day on this device, as a date field takes it. */
export function dayOf(date: Date): string {
  return Util_isValidDate(date) ? Util_dayText(date) : "";
}

/** To whom the action goes, as the server takes it. */
export function assigneeIds({ assignedTo }: ActionFormValues): { users: number[]; teams: number[] } {
  if (!assignedTo) return { users: [], teams: [] };
  return "userId" in assignedTo
    ? { users: [assignedTo.userId as number], teams: [] }
    : { users: [], teams: [assignedTo.id] };
}
