import type { CompositionEvent, FormEvent, InputEvent } from "react";
import { Util_groupsByComma, Util_plainNumber } from "../../base/util/texts.ts";
import { User_locale } from "../../session/user.ts";
import { readComposedText } from "./composed-text.ts";
import { insertText } from "./insert-text.ts";

type Field = HTMLInputElement;

/** Number fields write numbers as the browser's own language does, whatever the language of the app. */
const browserTakesComma = (0.5).toLocaleString().includes(",");

/** The field that people are in, while the point in it stands for a comma that they typed. */
let fieldWithComma: Field | null = null;

/**
 * What a number field needs to read numbers as people write them. By itself a browser drops without a word what it does
 * not know: in English "1,5" would become 15, and "5 m2" 52.
 */
export const numberEntry = {
  onBeforeInput(event: InputEvent<Field>): void {
    const { data, currentTarget } = event;
    const hasOwnPoint = currentTarget.value.includes(".") && currentTarget !== fieldWithComma;
    const number = readNumber(data);
    if (number !== data) {
      event.preventDefault();
      if (number) insertText(number);
    }
    if (!hasOwnPoint) noteSeparator(currentTarget, data);
    joinThousands(currentTarget); // a comma may have been set before digits
  },
  onInput({ currentTarget, nativeEvent }: FormEvent<Field>): void {
    if (!(nativeEvent as globalThis.InputEvent).isComposing) joinThousands(currentTarget);
  },
  onCompositionStart({ currentTarget }: CompositionEvent<Field>): void {
    readComposedText(currentTarget, (text) => readNumber(text, { isTyped: true }));
  },
  onCompositionEnd({ currentTarget, data }: CompositionEvent<Field>): void {
    noteSeparator(currentTarget, data);
    joinThousands(currentTarget);
  },
};

/** The number in a text, also with a unit: "€ 12 500,75 net", "5 m2". Empty when there is none, or more than one. */
function readNumber(written: string, { isTyped = false } = {}): string {
  const isKeyOrNumber = /^[^,。−–]$|^-?\d*\.?\d*$/.test(written);
  if (isKeyOrNumber) return written;
  const text = written
    .replace(/[−–]/g, "-")
    .replace(/([.,。]\d+)。(?!\s*\d)/, "$1") // after a decimal it ends a sentence
    .replaceAll("。", "."); // so Chinese keyboards write the point
  const parts = /^([^\d-]*?)(-?[.,]?\d[\d\s.,'’]*)(.*)$/s.exec(text);
  const [, before = "", number = text, after = ""] = parts ?? [];
  if (/\p{L}$/u.test(before) || /\p{N}/u.test(after.replace(/m[23]|\p{L}[²³]/gu, ""))) return "";
  const read = (digits: string) => Util_plainNumber(digits, User_locale());
  // Where thousands are written otherwise, who types "1,250" means 1.25. What is pasted may come from elsewhere.
  const plain = read(number) || (isTyped && read(number.replace(",", "."))) || "";
  return browserTakesComma ? plain.replace(".", ",") : plain;
}

function noteSeparator(field: Field, typed: string): void {
  if (/[.。]/.test(typed)) fieldWithComma = null;
  if (typed !== ",") return;
  fieldWithComma = field;
  field.addEventListener("blur", () => (fieldWithComma = null), { once: true });
}

/** "1,250" is first taken for 1.25. With the third digit it is a thousand where people write it so. */
function joinThousands(field: Field): void {
  const isThousand = field === fieldWithComma && /[1-9]\d*\.\d{3}$/.test(field.value);
  if (!isThousand || !Util_groupsByComma(User_locale())) return;
  fieldWithComma = null;
  const joined = field.value.replace(".", "");
  const selection = getSelection()!;
  selection.modify("extend", "forward", "lineboundary");
  const digitsAfterCursor = selection.toString().match(/\d/g) ?? [];
  field.select();
  insertText(joined);
  for (const _ of digitsAfterCursor) selection.modify("move", "backward", "character");
}
