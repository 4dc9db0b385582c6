/*
 * Draws a month as rows of weeks, with campaigns as bars and visits as short lists under their
 * days. `useEntries` turns the stored events and focus lists into entries of one shape,
 * `monthWeeks` lays these out by week, and `WeekRow` places them on a grid of seven columns. The
 * month on view is state of the page, while the chosen day comes in as `date` and changes only
 * through `open`, which also leads on to that day.
 */
import { useMemo, useState } from "react";
import { classNames } from "../../app-core/class-names.ts";
import { FlatButton } from "../../app-core/controls/button.tsx";
import { IconButton } from "../../app-core/controls/icon-button.tsx";
import { useLegacyState } from "../../app-core/use-legacy-state.ts";
import { Util_mapBy } from "../../base/util/collections.ts";
import { Util_isSameDay } from "../../base/util/dates.ts";
import { getProcessedLocations } from "../../domain/locations/processed-selectors.ts";
import { dayjs, I18N_monthText, I18N_wordDate } from "../../i18n/dates.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { Rout_toPlannerSelect } from "../../router/routes/planner.ts";
import { type Entry, monthWeeks, type Week } from "./month.ts";
import { Plan_setDate } from "./planner-changes.ts";

/** How many visits of a day are shown. Of the others only the number is. */
const room = 3;

/**
 * Compares the year as well: March of one year is not the same month as March of the next.
 */
const isSameMonth = (a: Date, b: Date) => dayjs(a).isSame(b, "month");

/** A month of visits and campaigns. Each leads to its day. */
export function Plan_CalendarPage({ date }: { date: Date }) {
  // `date` only gives the month to begin with. A later change of it moves the selected mark but
  // does not turn the page.
  const [month, setMonth] = useState(date);
  const entries = useEntries();
  const weeks = useMemo(() => monthWeeks(month, entries), [month, entries]);
  const show = (other: Date) => {
    // A day in the month on view is opened; a day in another month only turns the calendar there.
    // With March on view and today in May, the first tap on "today" shows May and the second one
    // opens the day.
    if (isSameMonth(other, month)) open(other);
    setMonth(other);
  };
  // Counting from the first of the month avoids days that the target month lacks: 31 January and
  // one month more gives 1 February. The result lies in another month, so turning does not open a
  // day.
  const turn = (months: number) => show(dayjs(month).startOf("month").add(months, "month").toDate());
  // The weekday heads are read from the first week, so they match the columns whichever weekday
  // `monthWeeks` begins with.
  return (
    <div className={classNames("calendar", !isSameMonth(date, month) && "other-month")}>
      <nav>
        <IconButton label={I18N_pickCurrent({ enGB: "Previous month" })} onClick={() => turn(-1)}>
          <span className="icon icon-left" />
        </IconButton>
        <h2 aria-live="polite">{I18N_monthText(month)}</h2>
        <IconButton label={I18N_pickCurrent({ enGB: "Next month" })} onClick={() => turn(1)}>
          <span className="icon icon-right" />
        </IconButton>
        <FlatButton primary label={I18N_translate("planner.days.today")} onClick={() => show(new Date())} />
      </nav>
      <div className="contain">
        <div className="weekdays" aria-hidden="true">
          {weeks[0]!.days.map((day) => (
            <span key={day.getDay()}>{I18N_wordDate(day, "dd")}</span>
          ))}
        </div>
        {weeks.map((week) => (
          <WeekRow key={week.days[0]!.getTime()} week={week} month={month} date={date} />
        ))}
      </div>
      <div className="key">
        <span className="campaign">{I18N_translate("planner.calendar.campaign")}</span>
        <span className="visit">{I18N_translate("planner.calendar.scheduledVisits")}</span>
      </div>
    </div>
  );
}

/**
 * The date is set before the page changes, so that the next page does not begin with the day
 * chosen earlier.
 */
function open(date: Date): void {
  Plan_setDate(date);
  Rout_toPlannerSelect();
}

function useEntries(): Entry[] {
  const events = useLegacyState(({ entities }) => entities.calendarEvents);
  const focusLists = useLegacyState(({ entities }) => entities.focusLists);
  const locations = useLegacyState(getProcessedLocations);
  return useMemo(() => {
    const byId = Util_mapBy(locations, "locationId");
    // Start and end may be texts or dates. Both become new `Date` objects, so the stored rows are
    // not shared with the layout.
    const period = (range: { startDate: Date | string; endDate: Date | string }) => ({
      start: new Date(range.startDate),
      end: new Date(range.endDate),
    });
    // The prefixes keep the keys apart when a visit and a campaign have the same id.
    return [
      ...events.flatMap((event): Entry[] => {
        // A visit takes its title from its location. When that is not among the processed
        // locations, the visit is left out.
        const location = byId.get(event.location);
        return location
          ? [{ key: `visit ${event.id}`, kind: "visit", title: location.name, ...period(event) }]
          : [];
      }),
      ...focusLists.map(
        ({ id, name, range }): Entry => ({
          ...{ key: `campaign ${id}`, kind: "campaign", title: name },
          ...period(range),
        }),
      ),
    ];
  }, [events, focusLists, locations]);
}

function WeekRow({ week, month, date }: { week: Week; month: Date; date: Date }) {
  const { days, bars, visits } = week;
  // A chip opens the day on which its entry starts, not the day under the finger. For a campaign
  // that runs on from an earlier week, that day lies outside this row. The dimming for another
  // month goes by the start, too.
  const chip = ({ key, kind, title, start }: Entry, column: string) => (
    <button
      key={key}
      type="button"
      className={classNames("entry", kind, !isSameMonth(start, month) && "other-month")}
      style={{ gridColumn: column }}
      onClick={() => open(start)}
    >
      {title}
    </button>
  );
  // `from` and `to` count days from 0 and include both ends, while grid lines count from 1 and the
  // end line is not included. A bar from 1 to 3 thus gets "2 / 5" and fills columns 2, 3 and 4. Of
  // five visits on a day, three are shown, followed by "+2".
  return (
    <div className="week">
      {days.map((day, index) => (
        <button
          key={day.getTime()}
          type="button"
          className={classNames(
            "day",
            !isSameMonth(day, month) && "other-month",
            Util_isSameDay(day, new Date()) && "today",
            Util_isSameDay(day, date) && "selected",
          )}
          style={{ left: `${(100 * index) / 7}%` }}
          aria-label={I18N_wordDate(day, "dddd, LL")}
          onClick={() => open(day)}
        >
          <span>{day.getDate()}</span>
        </button>
      ))}
      {bars.map(({ entry, from, to }) => chip(entry, `${from + 1} / ${to + 2}`))}
      {visits.map((ofDay, index) => (
        <div key={days[index]!.getTime()} className="visits" style={{ gridColumn: index + 1 }}>
          {ofDay.slice(0, room).map((entry) => chip(entry, "auto"))}
          {ofDay.length > room && <span className="more">+{ofDay.length - room}</span>}
        </div>
      ))}
    </div>
  );
}
