/*
 * Puts together what the timeline of a place shows, from three sources: written notes, finished
 * reports and one contract fact. They are brought into one shape, joined, and then numbered, so
 * the ids run through: the five notes take 1 to 5 and the four reports 6 to 9.
 */
import type { TimelineEvent } from "../../records.ts";
import { at } from "../days.ts";
import { people } from "./people.ts";
import { reports } from "./visits.ts";
import { workflows } from "./workflows.ts";

const notes: [location: number, days: number, author: string, text: string][] = [
  [2, -40, "Hugo Lindqvist", "Back door after three: the front is full of schoolchildren."],
  [
    2,
    -3,
    "Grace Turner",
    "They think about a second grinder for decaf and want to compare: the small one fits between the till and the wall, the large one only if the cake stand moves. Bring the brochure, and a tape measure.",
  ],
  [4, -12, "Hugo Lindqvist", "Water is off on Tuesdays before six because of the cleaning trains."],
  [7, -6, "Ines Duarte", "Left group head drips again. Seal ordered."],
  [9, -15, "Ines Duarte", "Key for the cellar is with the caretaker, second floor."],
];

/**
 * Reports name their author and workflow by id, so both are looked up for a readable name; an
 * unknown author ends as an empty string, an unknown workflow as undefined.
 */
const told = [
  ...notes.map(([location, days, name, item]) => ({
    ...{ location, date: at(days, "15:20"), type: "text" as const, item },
    author: { name },
  })),
  ...reports.map(({ id, location = 0, endDate = "", author, workflow }) => ({
    ...{ location, date: endDate, type: "report" as const },
    item: { report: id, name: workflows.find((one) => one.id === workflow)?.name },
    author: { name: people.find((one) => one.id === author)?.name ?? "" },
  })),
  {
    ...{ location: 2, date: at(-90, "12:00"), type: "smartdata" as const },
    item: { type: "text", key: "Contract", value: "Full service, until the end of next year" },
  },
];

export const timelineEvents: TimelineEvent[] = told.map((event, index) => ({ id: index + 1, ...event }));
