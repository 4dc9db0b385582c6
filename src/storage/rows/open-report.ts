import type { DateValue } from "../../base/util/date-value.ts";
import type { CalendarEvent } from "./calendar-event.ts";
import type { Campaign } from "./campaign.ts";
import type { Location } from "./location.ts";
import type { ActionType, ActivityWorkflow } from "./workflow.ts";

/** The one open visit of a location. */
export type OpenReport = {
  clientId: string;
  startDate: DateValue;
  actionTypes: ActionType[];
  calendarEvent?: CalendarEvent;
  location: Location;
  procedure?: Campaign;
  workflow: ActivityWorkflow;
  scheduledInstance?: string;
  dueDate?: DateValue;
  teams?: { id: number; name: string }[] | null;
  showOverdue?: boolean;
  /** Null in a visit carried over from an old version, which turns off the merging of form answers. */
  exhaustiveAnswers: Record<string, any> | null;
  description?: string;
  teamDoneFor?: number | null;
  origin?: any;
  flowUnitIds: Record<string, number[]>;
  lat?: number | null;
  lon?: number | null;
};
