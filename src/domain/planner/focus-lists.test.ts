/*
 * Checks when focus lists are active, which campaigns and workflows are offered, and how planned
 * visits are counted. The tests share two locations, lists that want three calls at each, and
 * three campaigns, the last of which serves no list. The location mode is read from the global
 * ENV, so it is set anew before each test.
 */
import { beforeEach, expect, test } from "vitest";
import { developmentEnv } from "../../base/env.ts";
import type { Campaign } from "../../storage/rows/campaign.ts";
import type { FocusList } from "../../storage/rows/focus-list.ts";
import { Plan_campaignsForLocation, Plan_workflowsOfCampaign } from "./campaigns.ts";
import { Plan_isFocusListActiveOn } from "./focus-lists.ts";
import { Plan_focusListVisitTotals } from "./visit-counts.ts";

const [harbour, mill] = [1, 2];
const range = { startDate: "2026-02-10T15:00:00", endDate: "2026-02-20T09:00:00" };
const focusList = (id: number, ...locations: number[]): FocusList => ({
  id,
  locationFocusListId: id,
  name: "",
  range,
  locations: locations.map((location) => ({ id: location, callQuantity: 3, reports: [] })),
});

const { startDate, endDate } = range;
const campaigns: Campaign[] = [
  { id: 10, name: "", startDate, endDate, focusLists: [1] },
  { id: 20, name: "", startDate, endDate, focusLists: [2] },
  { id: 30, name: "", startDate, endDate },
];

beforeEach(() => {
  globalThis.ENV = { ...developmentEnv, locationPreferenceOverride: "multiple" };
});

// The start is at 15:00, yet the list is active from midnight of that day. The end counts to the
// millisecond and is itself excluded.
test.each([
  ["2026-02-09T23:59:59.999", false],
  ["2026-02-10T00:00:00", true],
  ["2026-02-20T08:59:59.999", true],
  ["2026-02-20T09:00:00", false],
])("a focus list begins with its first day: %s %s", (date, isActive) => {
  expect(Plan_isFocusListActiveOn(focusList(1), new Date(date))).toBe(isActive);
});

// Unlike a focus list, a campaign does not run yet at its exact start, because date and until are
// the same moment there. In single mode neither dates nor lists matter, so even campaign 30 is
// offered.
test.each([
  ["on the way", "multiple", "2026-02-15", [10]],
  ["just beginning", "multiple", startDate, []],
  ["without locations", "single", "2020-01-01", [10, 20, 30]],
] as const)("campaigns are offered where they serve: %s", (_, mode, date, found) => {
  globalThis.ENV = { ...developmentEnv, locationPreferenceOverride: mode };
  const lists = [focusList(1, harbour), focusList(2, mill)];
  const offered = Plan_campaignsForLocation(campaigns, lists, harbour, new Date(date));
  expect(offered.map(({ id }) => id)).toEqual(found);
});

test("a campaign without a list of workflows allows every one", () => {
  const workflows = [1, 2].map((id) => ({ id, name: "", type: "task" as const }));
  const count = (activityTemplates?: number[]) =>
    Plan_workflowsOfCampaign({ activityTemplates }, workflows).length;
  // A missing list allows both workflows, an empty one allows none, and the unknown 9 adds
  // nothing.
  expect([count(), count([]), count([2, 9])]).toEqual([2, 0, 1]);
});

test("visits count that are planned for the list's own campaigns", () => {
  const event = (location: number, campaign?: number, own = {}) => ({
    location,
    campaign,
    hasLocalReport: false,
    ...own,
  });
  const events = [
    event(harbour, 10),
    event(harbour, 10),
    event(harbour, 10, { complete: true }),
    event(harbour, 10, { hasLocalReport: true }),
    event(mill, 10),
    event(mill, 20),
    event(mill),
  ];
  // Harbour has four visits for campaign 10, two of them completed, so the three wanted are
  // exceeded and none is left to schedule. Mill has one that counts, as campaign 20 serves another
  // list and the last event has no campaign; 3 - 1 leaves 2.
  const list = focusList(1, harbour, mill);
  expect(Plan_focusListVisitTotals(list.locations, list, events, campaigns)).toEqual({
    toSchedule: 0 + 2,
    scheduled: 2 + 1,
    completed: 2 + 0,
  });
});
