import { type FocusEvent, useLayoutEffect, useRef } from "react";
import { Util_withWholeYear } from "../../../../base/util/dates.ts";
import { useFieldText } from "./use-field-text.ts";

/**
 * The text of a date field. On its way to 2030 a year reads 0002, 0020 and 0203, and after the 0 of "07" there is no
 * date at all: until people leave the field, the old answer stays.
 */
export function useDayText(answer: string, take: (text: string) => void) {
  const field = useFieldText(answer, (text, isHalfTyped) => {
    if (!isHalfTyped && !hasHalfYear(text)) take(text);
  });
  const finish = (text: string) => {
    const day = Util_withWholeYear(text);
    if (text !== answer && !hasHalfYear(day)) take(day);
  };
  const leave = useRef(() => {});
  leave.current = () => finish(field.value);
  useLayoutEffect(() => () => leave.current(), []); // a page that goes tells none of its fields that they are left
  return {
    ...field,
    onBlur(event: FocusEvent<HTMLInputElement | HTMLTextAreaElement>) {
      finish(event.target.value);
      field.onBlur(event);
    },
  };
}

const hasHalfYear = (text: string) => text.startsWith("0");
