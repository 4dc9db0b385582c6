/*
 * Turns finished visits and a list of planned ones into calendar events. Both are first brought
 * into the same tuple form and then joined, finished ones in front, because the position decides
 * the id and whether an event is complete.
 */
import type { CalendarEvent } from "../../records.ts";
import { at } from "../days.ts";
import { grace, hugo, ines } from "./people.ts";
import { reports } from "./visits.ts";
import { filterChange, yearlyService } from "./workflows.ts";

type Plan = [author: number, startDate: string, location: number, template: number, campaign: number];

/** Every visit that is done was planned, too. */
const done = reports.map(
  ({ author, startDate, location = 0, workflow = 0 }): Plan => [author, startDate, location, workflow, 1],
);

/**
 * The first number of at is the day counted from today, and the last number of each row is the
 * campaign.
 */
const ahead: Plan[] = [
  [grace, at(0, "11:00"), 2, yearlyService, 1],
  [grace, at(2, "11:00"), 5, yearlyService, 1],
  [hugo, at(0, "09:00"), 2, yearlyService, 1],
  [hugo, at(0, "13:30"), 4, filterChange, 2],
  [hugo, at(1, "09:00"), 5, yearlyService, 1],
  [hugo, at(3, "10:00"), 6, yearlyService, 1],
  [ines, at(0, "08:30"), 7, yearlyService, 1],
  [ines, at(1, "09:00"), 9, filterChange, 2],
  [ines, at(2, "14:00"), 12, yearlyService, 1],
];

/**
 * With four finished visits, events 1 to 4 are complete and the first planned one gets id 5. Each
 * further visit shifts the ids of the planned ones.
 */
export const calendarEvents: CalendarEvent[] = [...done, ...ahead].map(
  ([author, startDate, location, template, campaign], index) => ({
    ...{ id: index + 1, author, startDate, endDate: startDate, location, template, campaign },
    complete: index < done.length,
    recurring: false,
    createdDate: at(-20, "16:00"),
    data: { activity: template },
  }),
);
