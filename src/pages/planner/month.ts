import { Util_groupBy } from "../../base/util/collections.ts";
import { dayjs } from "../../i18n/dates.ts";

export type Entry = {
  key: string;
  kind: "visit" | "campaign";
  title: string;
  start: Date;
  end: Date;
};

/** A campaign's bar within one week, from column to column, both included. */
export type Bar = { entry: Entry; from: number; to: number };
export type Week = { days: Date[]; bars: Bar[]; visits: Entry[][] };

/** The weeks that a month touches, each with what happens in it. Weeks begin as the locale has it. */
export function monthWeeks(month: Date, entries: readonly Entry[]): Week[] {
  const first = dayjs(month).startOf("month").startOf("week");
  const last = dayjs(month).endOf("month");
  const visits = Util_groupBy(
    entries.filter(({ kind }) => kind === "visit"),
    ({ start }) => start.toDateString(),
  );
  const campaigns = entries.filter(({ kind }) => kind === "campaign");
  const weeks: Week[] = [];
  for (let start = first; !start.isAfter(last); start = start.add(1, "week")) {
    const days = Array.from({ length: 7 }, (_, index) => start.add(index, "day").toDate());
    const end = start.add(1, "week").toDate();
    weeks.push({
      days,
      visits: days.map((day) => visits.get(day.toDateString()) ?? []),
      bars: campaigns
        .filter((entry) => entry.start < end && entry.end > days[0]!)
        .map((entry) => ({
          entry,
          from: Math.max(0, dayjs(entry.start).startOf("day").diff(start, "day")),
          to: days.findLastIndex((day) => day < entry.end),
        })),
    });
  }
  return weeks;
}
