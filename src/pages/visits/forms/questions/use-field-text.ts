import { type FocusEvent, useState } from "react";

/**
 * The text of a number, date or time field. While people type, the field keeps what they typed: half a number or
 * date means nothing yet, and the answer must not come back at them in another form.
 */
export function useFieldText(answer: string, take: (text: string, isHalfTyped: boolean) => void) {
  const [typed, setTyped] = useState<string | null>(null);
  return {
    value: typed ?? answer,
    onChange(text: string, isHalfTyped: boolean) {
      setTyped(text);
      take(text, isHalfTyped);
    },
    onBlur({ target }: FocusEvent<HTMLInputElement | HTMLTextAreaElement>) {
      if (target.validity.badInput) target.value = ""; // or half a date would look like an answer
      setTyped(null);
    },
  };
}
