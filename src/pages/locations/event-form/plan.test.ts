/*
 * Checks how the plan of a visit is made and changed, mostly around 10 January 2026. The present
 * moment is passed in as an argument, so no clock has to be faked; only the time zone and ENV are
 * stubbed. Most tests share two overlapping campaigns and one focus list. The tests with zones use
 * campaigns whose limits are UTC instants, which fall at different local hours and even on
 * different local days.
 */
import { afterEach, expect, test, vi } from "vitest";
import { Util_onDay } from "../../../base/util/dates.ts";
import { forCampaign, hasNothingToDo, isDayAllowed, newPlan, onDate, planOf } from "./plan.ts";

const now = new Date(2026, 0, 10, 9, 30);
const on = (day: number) => new Date(2026, 0, day, 9, 30);
const toIso = (time: Date | number) => new Date(time).toISOString();
/**
 * Local midnight written as a UTC instant, so that the limits fall on the same local days in
 * whichever zone the tests run.
 */
const iso = (day: number) => toIso(new Date(2026, 0, day));

const focusList = { id: 1, range: { startDate: iso(15), endDate: iso(20) }, locations: [{ id: 12 }] } as any;
const campaign = (id: number, from: number, to: number, activityTemplates?: number[]) => ({
  ...{ id, name: `Campaign ${id}`, startDate: iso(from), endDate: iso(to), focusLists: [1] },
  activityTemplates,
});
/**
 * Both run from the 12th to the 14th. Workflow 30 belongs to both, 33 to the first alone.
 */
const [early, late] = [campaign(7, 1, 14, [30, 33]), campaign(8, 12, 31, [30])];
const workflow = (id: number, own = {}) => ({ id, name: `W${id}`, type: "task" as const, ...own });
/**
 * Workflow 32 is deleted and belongs to neither campaign; the test of a planned visit relies on
 * that.
 */
const lists = {
  activities: [workflow(30), workflow(31, { flow: {} }), workflow(32, { isDeleted: true }), workflow(33)],
  campaigns: [early, late],
  focusLists: [focusList],
};
const here = { location: 12 };

// Otherwise the zone and the ENV of one test would still hold in the next.
afterEach(() => {
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
});

test("a new visit begins with what runs on its day, and follows when the day changes", () => {
  const plan = newPlan(lists, here, now);
  // Only campaign 7 runs on the 10th. It offers two workflows, so neither is chosen in advance.
  expect(plan).toMatchObject({ day: "2026-01-10", campaign: 7, workflow: undefined });
  expect(plan.workflows.map(({ id }) => id)).toEqual([30, 33]);
  expect(onDate(lists, here, { ...plan, workflow: 30 }, on(16), now)).toMatchObject({
    campaign: 8,
    workflow: 30,
  });
  // Workflow 33 is not part of campaign 8, so the choice gives way to 30, the only one left.
  expect(onDate(lists, here, { ...plan, workflow: 33 }, on(16), now)).toMatchObject({
    campaign: 8,
    workflow: 30,
  });
  const chosen = forCampaign(lists, plan, late, now);
  expect(onDate(lists, here, chosen, on(13), now)).toMatchObject({ campaign: 8 }); // both run
  // Location 13 is on no focus list, and these campaigns reach their locations through one.
  const elsewhere = newPlan(lists, { location: 13 }, now);
  expect(elsewhere).toMatchObject({ campaigns: [], campaign: undefined });
  expect([plan, elsewhere].map((one) => hasNothingToDo(lists, one))).toEqual([false, true]);
});

test("the period of a focus list, and that of a chosen campaign, limit the day", () => {
  const plan = newPlan(lists, { ...here, focusList }, now);
  // Now is the 10th, but the list begins on the 15th, so the plan starts there. Campaign 7 has
  // ended by then, which leaves 8.
  expect(plan).toMatchObject({
    day: "2026-01-15",
    firstDay: "2026-01-15",
    lastDay: "2026-01-20",
    campaign: 8,
  });
  // A date field reads 0002 while a year is being typed, and is empty as long as the date is
  // incomplete.
  for (const [day, isAllowed] of [
    ["2026-01-14", false],
    ["2026-01-20", true],
    ["0002-01-16", false],
    ["", false],
  ] as const)
    expect(isDayAllowed({ ...plan, day })).toBe(isAllowed);
  // Campaign 7 ends on the 14th, before the list begins on the 15th, so the two periods share no
  // day. The period of the chosen campaign then counts, and the day goes back to the 10th.
  expect(forCampaign(lists, plan, early, now)).toMatchObject({ day: "2026-01-10", lastDay: "2026-01-14" });
});

test.each([
  ["with", 12],
  ["some hours after", 15],
])("a campaign that begins %s its focus list is offered on the list's first day", (_, hour) => {
  // The list begins at noon and the campaign at noon or at three, while the visits here are set
  // for 9:30. For a day still to come the campaign has to be offered all the same; at 9:30 on the
  // 15th itself it has not begun and is not offered.
  const [noon, start] = [12, hour].map((hour) => new Date(2026, 0, 15, hour).toISOString());
  const place = { ...here, focusList: { ...focusList, range: { ...focusList.range, startDate: noon } } };
  const begins = { ...lists, campaigns: [{ ...campaign(9, 15, 20), startDate: start }] };
  const plan = newPlan(begins, place, now);
  expect(plan).toMatchObject({ day: "2026-01-15", campaign: 9 });
  const later = onDate(begins, place, plan, on(16), now);
  expect(onDate(begins, place, later, on(15), now)).toMatchObject({ campaign: 9 }); // chosen in the morning
  expect(newPlan(begins, place, on(15), on(15)).campaigns).toEqual([]); // a visit that is to start at once
});

/** One for each month of 2026, as an office at Greenwich counts them. */
const months = Array.from({ length: 12 }, (_, month) => {
  // Month 12 rolls over into January 2027, so December needs no case of its own. Each campaign
  // ends at the very instant at which the next begins.
  const [startDate, endDate] = [Date.UTC(2026, month), Date.UTC(2026, month + 1)].map(toIso);
  return { id: month + 1, name: "This month", startDate, endDate, focusLists: [1] };
});

// The columns are the zone, the local time now, the day of the visit and the expected campaign. In
// Berlin the January campaign still covers the first hour of 1 February, yet a visit on that day
// counts for February. In Los Angeles the February campaign begins on 31 January at 16:00, yet a
// visit on that day counts for January.
test.each([
  ["Europe/Berlin", "2026-01-20T09:00", "2026-02-01", 2], // the old one ends at one in the morning
  ["Europe/Berlin", "2026-06-20T09:00", "2026-07-01", 7], // in summer at two
  ["Asia/Tokyo", "2026-02-01T08:30", "2026-02-01", 2], // at nine: it still runs
  ["Asia/Tokyo", "2027-01-01T08:30", "2027-01-01", 12], // there is no new one
  ["America/Los_Angeles", "2026-01-20T09:00", "2026-01-31", 1], // the new one begins at four in the afternoon
  ["America/Los_Angeles", "2025-12-20T09:00", "2025-12-31", 1], // so does the first of all
])("in %s at %s, a visit on %s is for the campaign of month %i", (zone, time, day, campaign) => {
  // The zone has to be set before the next line, because a date text with a time but no zone is
  // read as local time.
  vi.stubEnv("TZ", zone);
  const now = new Date(time);
  for (const mode of ["multiple", "single"] as const) {
    vi.stubGlobal("ENV", { ...ENV, locationPreferenceOverride: mode });
    // Both orders are tried, so that the result cannot depend on which of two campaigns comes
    // first in the list.
    for (const campaigns of [months, months.toReversed()]) {
      const offering = { ...lists, campaigns };
      const plan = newPlan(offering, here, now);
      expect(onDate(offering, here, plan, Util_onDay(now, day), now)).toMatchObject({ day, campaign });
    }
  }
});

test("a planned visit keeps its campaign and its workflow, whatever has become of them", () => {
  // The workflow is deleted, and the start on the 30th lies after the end of campaign 7 on the
  // 14th.
  const event = { id: 1, location: 12, template: 32, campaign: 7, startDate: iso(30), endDate: iso(30) };
  expect(planOf(lists, event, now)).toMatchObject({ campaign: 7, workflow: 32, workflows: [{ id: 32 }] });
  // A focus list that is passed in still limits the days, although the visit itself lies outside
  // them.
  expect(planOf(lists, event, now, focusList)).toMatchObject({
    firstDay: "2026-01-15",
    lastDay: "2026-01-20",
  });
});

test("a visit that moves keeps its time of day, west of Greenwich, too", () => {
  vi.stubEnv("TZ", "America/Los_Angeles");
  // In January 19:00 UTC is 11:00 in Los Angeles, and 11:00 there on the 12th is 19:00 UTC again.
  const moved = Util_onDay(new Date("2026-01-10T19:00:00Z"), "2026-01-12");
  expect(moved.toISOString()).toBe("2026-01-12T19:00:00.000Z");
});
