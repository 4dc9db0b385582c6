import type { CalendarEvent, SmartData, TimelineEvent } from "../../records.ts";
import type { Seed } from "../../workspace.ts";
import { statusesOf } from "../building.ts";
import { at } from "../days.ts";
import { focusLists, locations } from "./locations.ts";
import { pictures, unitLists, units, unitTypes } from "./machines.ts";
import { grace, hugo, ines, people, teams } from "./people.ts";
import { actionTypes, campaigns, fixes, forms, issues, processFlows, workflows } from "./visits.ts";

/** A company that looks after coffee machines at its customers': locations, calendar and visits. */
export const coffee = (): Seed => ({
  slug: "millbrook",
  name: "Millbrook Coffee Service",
  customerId: 102,
  features: ["datetime-element-timezones", "workflow.versions"],
  preferences: [
    { type: "location", data: { single: false } },
    { type: "supportMessage", data: "Ring the depot between seven and five." },
    { type: "supportNumber", data: "01743 555 020" },
  ],
  people,
  teams,
  locations,
  focusLists: focusLists(),
  unitTypes,
  units,
  unitLists,
  files: pictures,
  actionTypes,
  workflows,
  procedures: campaigns(),
  reportStatuses: statusesOf(workflows),
  issues,
  fixes,
  processFlows,
  forms,
  calendarEvents: calendarEvents(),
  timelineEvents: timelineEvents(),
  smartData: smartData(),
  smartDataOrdering: [
    { source: "user", rank: 1 },
    { source: "contract", rank: 2 },
  ],
});

function calendarEvents(): CalendarEvent[] {
  const visits: [author: number, days: number, time: string, location: number, template: number][] = [
    [grace, 0, "11:00", 2, 1],
    [grace, 2, "11:00", 5, 1],
    [hugo, 0, "09:00", 2, 1],
    [hugo, 0, "13:30", 4, 2],
    [hugo, 1, "09:00", 5, 1],
    [hugo, 3, "10:00", 6, 1],
    [ines, 0, "08:30", 7, 1],
    [ines, 1, "09:00", 9, 2],
    [ines, 2, "14:00", 12, 1],
  ];
  return visits.map(([author, days, time, location, template], index) => ({
    id: index + 1,
    author,
    startDate: at(days, time),
    endDate: at(days, time),
    location,
    template,
    campaign: template === 2 ? 2 : 1,
    recurring: false,
    complete: false,
    createdDate: at(-7, "16:00"),
    data: { activity: template },
  }));
}

function timelineEvents(): TimelineEvent[] {
  const notes: [location: number, days: number, author: string, text: string][] = [
    [2, -40, "Hugo Lindqvist", "Back door after three: the front is full of schoolchildren."],
    [2, -3, "Grace Turner", "They think about a second grinder for decaf. Bring the brochure."],
    [4, -12, "Hugo Lindqvist", "Water is off on Tuesdays before six because of the cleaning trains."],
    [7, -6, "Ines Duarte", "Left group head drips again. Seal ordered."],
    [9, -15, "Ines Duarte", "Key for the cellar is with the caretaker, second floor."],
  ];
  return notes.map(([location, days, name, item], index) => ({
    id: index + 1,
    location,
    date: at(days, "15:20"),
    type: "text",
    item,
    author: { name },
  }));
}

function smartData(): SmartData[] {
  const ofLocation = (id: number) => [{ target: "locations" as const, id }];
  const facts: [location: number, source: string, key: string, value: string][] = [
    [2, "user", "Owner", "Maureen, mostly there before ten"],
    [2, "contract", "Contract", "Full service, until the end of next year"],
    [4, "contract", "Contract", "Parts are charged"],
    [7, "user", "Parking", "Loading bay behind the church"],
    [7, "contract", "Contract", "Full service"],
  ];
  const texts = facts.map(([location, source, key, value], index) => ({
    id: index + 1,
    type: "text",
    key,
    value,
    source,
    date: at(-90, "12:00"),
    targets: [ofLocation(location)],
  }));
  const readings = {
    columns: [
      { header: "Month", type: "month" },
      { header: "Hardness", type: "hardness", format: "{{value}} °dH" },
    ],
    table: [
      ["January", 13.1],
      ["February", 13.4],
      ["March", 12.8],
    ],
    highlightCurrentLocation: false,
  };
  const table = { id: 20, type: "table", key: "Water hardness", value: readings, source: "contract" };
  return [
    ...texts,
    { ...table, date: at(-10, "12:00"), targets: [ofLocation(4), ofLocation(7), ofLocation(9)] },
  ];
}
