/*
 * Shows a day field, and a time field where the question includes time, both over one stored
 * answer. Each field gets its text from that answer; what people enter passes through the text
 * hooks, becomes a whole Date and goes to the store through `changeValue`. Each part is rebuilt on
 * top of the current answer, so a new time keeps the day.
 */
import { TextField } from "../../../../app-core/controls/text-field.tsx";
import { UI_Icon } from "../../../../app-core/ui/icon.tsx";
import { Util_dayText, Util_isValidDate, Util_onDay, Util_toDate } from "../../../../base/util/dates.ts";
import { Util_padZeros } from "../../../../base/util/texts.ts";
import { Form_answerValue } from "../../../../domain/visits/forms/answer-value.ts";
import { I18N_slug, I18N_translate } from "../../../../i18n/translate.ts";
import type { FormQuestion } from "../../../../storage/rows/form.ts";
import { changeValue, type FormQuestionProps } from "./question-props.ts";
import { useDayText } from "./use-day-text.ts";
import { useFieldText } from "./use-field-text.ts";

export function DateQuestion(props: FormQuestionProps) {
  const { id, label, data, includeTime, validation } = props.element;
  const answer = Util_toDate(data);
  const [min, max] = [validation?.minDate, validation?.maxDate].map((bound) => dayOf(Util_toDate(bound)));
  const day = useDayText(dayOf(answer), (text) => {
    // A day out of range is dropped without a message. The field goes on showing it until people
    // leave, and then shows the old answer again.
    if (!isBetween(text, min, max)) return;
    const picked = withDay(props.element, text);
    changeValue(props, picked);
    props.exhaustiveAnswerAdd(Form_answerValue({ ...props.element, data: picked })); // the page may be going
  });
  const time = useFieldText(timeOf(answer), (text) => {
    // An emptied time field changes nothing. Only an empty day takes the answer back.
    if (text) changeValue(props, withTime(answer, text));
  });
  return (
    <fieldset className="date-group" aria-label={I18N_slug(label)}>
      <div>
        {UI_Icon("calendar-2")}
        <TextField
          type="date"
          name={`date_${id}`}
          aria-label={I18N_translate("activity.form.hintTextDate")}
          min={min || undefined}
          max={max || "9999-12-31"}
          {...day}
        />
      </div>
      {includeTime && (
        <div>
          {UI_Icon("clock-2")}
          <TextField
            type="time"
            name={`time_${id}`}
            aria-label={I18N_translate("activity.form.hintTextTime")}
            {...time}
          />
        </div>
      )}
    </fieldset>
  );
}

/** Days are compared as texts, which sort like dates. An empty text is always allowed: it takes the answer back. */
const isBetween = (text: string, min = "", max = "") => !text || (text >= min && (!max || text <= max));

const pad = (number: number) => Util_padZeros(number, 2);

/**
 * As a bound, the empty text means that there is no limit on that side.
 */
const dayOf = (date: Date | undefined) => (Util_isValidDate(date) ? Util_dayText(date) : "");

const timeOf = (date: Date | undefined) => (date ? `${pad(date.getHours())}:${pad(date.getMinutes())}` : "");

/** The picked day, at the time of the answer or of now. Without `includeTime` it is the start of the day. */
function withDay({ data, includeTime }: FormQuestion, text: string): Date | undefined {
  if (!text) return undefined;
  const moment = Util_toDate(data) ?? new Date();
  if (!includeTime) moment.setHours(0, 0, 0, 0);
  return Util_onDay(moment, text);
}

/**
 * "09:05" gives 9 hours and 5 minutes, with the seconds at zero. The date is copied first, so that
 * the answer in the store is not changed in place. Without an answer the time falls on today.
 */
function withTime(answer: Date | undefined, text: string): Date {
  const [hours, minutes] = text.split(":").map(Number);
  const moment = new Date(answer ?? Date.now());
  moment.setHours(hours!, minutes, 0, 0);
  return moment;
}
