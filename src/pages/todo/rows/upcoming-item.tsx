/*
 * Draws a row for work whose start still lies ahead. The row is a passive DueRow that shows a
 * padlock and the time until the start in place of a due date, with the team's badge faded.
 */
import { Todo_RemainingOccurrences } from "../../../app-core/report/work-row.tsx";
import { Base_select } from "../../../app-core/select.tsx";
import { User_language, User_locale } from "../../../session/user.ts";
import { DueRow } from "./due-row.tsx";
import type { DueItem } from "./scheduled-item.tsx";

/** Work that cannot be started yet. */
export function Todo_UpcomingItem(props: DueItem & { date: Date }) {
  // The date is kept out of row, so DueRow gets no due date from here; it goes to UnlockTime
  // instead.
  const { date, remainingOccurrences, teamName, ...row } = props;
  return (
    <div className="Todo_UpcomingItem">
      <DueRow {...row} mode="passive">
        <Todo_RemainingOccurrences remainingOccurrences={remainingOccurrences} />
        <div className="Todo_UpcomingItem_unlock">
          <Padlock />
          <UnlockTime date={date} />
        </div>
        <quelby-team-badge name={teamName} faded="true" />
      </DueRow>
    </div>
  );
}

/**
 * Language and locale are selected from the user in the shared data and handed to the custom
 * element as attributes. The date must be valid, since toISOString throws a RangeError on an
 * invalid one.
 */
function UnlockTime({ date }: { date: Date }) {
  return Base_select(
    ({ user }) => ({ lang: User_language({ user }), locale: User_locale({ user }) }),
    ({ lang, locale }) => (
      <div className="Todo_UpcomingItem_unlockTime">
        <quelby-relative-time time={date.toISOString()} lang={lang} locale={locale} />
      </div>
    ),
  );
}

/**
 * The even-odd rule turns the inner outlines into holes, which gives the shackle its opening and
 * the body its keyhole. Screen readers skip the drawing.
 */
function Padlock() {
  return (
    <svg width="26" height="26" viewBox="0 0 26 26" fill="#98A8B7" aria-hidden="true">
      <path
        fillRule="evenodd"
        d="M8 11V8.5a5 5 0 0 1 10 0V11h.5A1.5 1.5 0 0 1 20 12.5v8a1.5 1.5 0 0 1-1.5 1.5h-11A1.5 1.5 0 0 1 6 20.5v-8A1.5 1.5 0 0 1 7.5 11zm2 0h6V8.5a3 3 0 0 0-6 0zm3 3.5a1.5 1.5 0 0 0-.8 2.77V19h1.6v-1.73A1.5 1.5 0 0 0 13 14.5z"
      />
    </svg>
  );
}
