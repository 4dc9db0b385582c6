import type { DateValue } from "../../base/util/date-value.ts";
import type { CalendarEvent } from "./calendar-event.ts";
import type { Campaign } from "./campaign.ts";
import type { Form } from "./form.ts";
import type { Location } from "./location.ts";
import type { UnitInstanceId } from "./unit-report.ts";
import type { ActionType, ActivityWorkflow } from "./workflow.ts";

/** A text, or the numbers of photos. */
export type BegunEntry = string | number[];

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
  /** The forms about units that somebody has begun to fill in, and not saved yet. Older ones do not name their step. */
  begunForms?: Record<UnitInstanceId, { step?: number; forms: Form[]; answers: Record<string, any> }>;
  /**
   * What else somebody has begun to enter and not submitted, by what it is about. Once something else has taken the place
   * of what it was to replace, it is out of date.
   */
  begunEntries?: Record<string, { entry: BegunEntry; replaces: BegunEntry | null }>;
  description?: string;
  teamDoneFor?: number | null;
  origin?: any;
  flowUnitIds: Record<string, number[]>;
  lat?: number | null;
  lon?: number | null;
};
