/*
 * Shows a question for a date, a time or both, with one native input for each part. Both fields
 * stand for one moment: a stored value becomes a `Date`, the edited part is replaced in it, and
 * the whole is converted back and written. The `parts` table holds what differs between the two,
 * namely how a moment becomes text and how text changes a moment. Whatever an answer lacks is
 * filled from the report's start.
 */
import { Util_withWholeYear } from "../../../base/util/dates.ts";
import { Util_padZeros, Util_parseInteger } from "../../../base/util/texts.ts";
import type { DatetimeValue } from "../../../engine/answer-model.ts";
import {
  Flow_dateParts,
  Flow_datetimeToDate,
  Flow_datetimeValueOf,
  Flow_isValidDate,
  Flow_isValidTime,
  Flow_timeParts,
} from "../../../engine/datetime.ts";
import type { DatetimeKind } from "../../../engine/model.ts";
import { Flow_fieldNames } from "../element-names.ts";
import { Flow_Question } from "../question.tsx";
import { useTypedText } from "../use-typed-text.ts";
import type { AnsweringProps } from "../widget-contract.ts";
import { Flow_writeAnswer } from "../write-answer.ts";
import "./fields.css";

type Props = AnsweringProps<"datetime"> & { selectType: DatetimeKind; reportStartDate: Date };

export function AppCore__flow__DateTime(props: Props) {
  // Either the question or its answer can rule a field out: an answer of type "date" hides the
  // time field even where the element itself would show both.
  const kinds = [props.selectType, props.answerValue?.type];
  return (
    <Flow_Question {...props}>
      <div className="AppCore__flow__DateTime">
        <div className="AppCore__flow__DateTime__input">
          {!kinds.includes("time") && <PartField {...props} part="date" />}
          {!kinds.includes("date") && <PartField {...props} part="time" />}
        </div>
      </div>
    </Flow_Question>
  );
}

function PartField({ part, ...props }: Props & { part: keyof typeof parts }) {
  const { answerValue, selectType, reportStartDate } = props;
  const { toText, replace } = parts[part];
  // `setSeconds` returns milliseconds, so the field compares plain numbers. Seconds are dropped
  // because the inputs show minutes, and an unseen remainder would make equal texts count as
  // different moments.
  const shown = answerValue && shownMoment(answerValue, reportStartDate).setSeconds(0, 0);
  const typed = useTypedText<number | null>({
    value: shown,
    toText: (moment) => (moment === null ? "" : toText(new Date(moment))),
    // The moment that both fields show, with this part changed. On the new day the clocks may have another offset.
    toValue: (text) => replace(new Date(shown ?? reportStartDate), text, reportStartDate).setSeconds(0, 0),
    // The old answer is spread first, so fields that the conversion doesn't return survive. The
    // type of an existing answer wins over that of the question.
    write: (moment) =>
      Flow_writeAnswer(props, "datetime", {
        ...answerValue,
        ...Flow_datetimeValueOf(new Date(moment!), answerValue?.type ?? selectType)!,
      }),
  });
  return (
    <input
      type={part}
      max={part === "date" ? "9999-12-31" : undefined}
      {...Flow_fieldNames(props)}
      {...typed}
    />
  );
}

/** A value whose zone the server did not keep is read on the clock of this device, as on the one it came from. */
function shownMoment(value: DatetimeValue, start: Date): Date {
  // The loose comparison catches null and undefined but lets an offset of 0 through, which is a
  // real zone.
  if (value.timezoneOffsetInMs != null) return Flow_datetimeToDate(value, start);
  const { year, month, day } = value.date ?? Flow_dateParts(start);
  const { hour, minute } = value.time ?? Flow_timeParts(start);
  // Months count from 1 in the value and from 0 in `Date`, so March goes in as 2.
  return new Date(year, month - 1, day, hour, minute);
}

/** The two fields. A text that is no date or no time gives that of the report's start. */
const parts = {
  date: {
    toText(moment: Date) {
      // A date input takes only padded text: 5 March 987 has to read "0987-03-05".
      const { year, month, day } = Flow_dateParts(moment);
      return [Util_padZeros(year, 4), Util_padZeros(month, 2), Util_padZeros(day, 2)].join("-");
    },
    replace(moment: Date, text: string, start: Date) {
      const [year, month, day] = Util_withWholeYear(text).split("-").map(Util_parseInteger);
      const date = Flow_isValidDate(year, month, day) ? { year, month, day } : Flow_dateParts(start);
      // Year, month and day are set in one call. Set one by one, 31 January on its way to 10
      // February would pass through 31 February and roll over into March. The moment is changed in
      // place, which is fine as the caller makes a fresh `Date` for it.
      moment.setFullYear(date.year!, date.month! - 1, date.day!);
      return moment;
    },
  },
  time: {
    toText(moment: Date) {
      const { hour, minute } = Flow_timeParts(moment);
      return [hour, minute].map((number) => Util_padZeros(number, 2)).join(":");
    },
    replace(moment: Date, text: string, start: Date) {
      const [hour, minute] = text.split(":").map(Util_parseInteger);
      const time = Flow_isValidTime(hour, minute) ? { hour, minute } : Flow_timeParts(start);
      // "09:30" sets 9 and 30 and leaves the day alone. Seconds are left too, and the caller
      // clears them.
      moment.setHours(time.hour!, time.minute!);
      return moment;
    },
  },
};
