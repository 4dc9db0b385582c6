import { Util_groupBy } from "./collections.ts";

/** "Ann Mary Lee" gives "AL". */
export function Util_initials(text: string): string {
  const words = text.trim().split(/\s+/);
  const ends = words.length > 1 ? [words[0]!, words.at(-1)!] : words;
  return ends.map(firstCharacter).join("").toUpperCase();
}

/** A whole number and nothing else, or null. */
export function Util_parseInteger(text: string): number | null {
  return /^-?\d+$/.test(text) ? Number(text) : null;
}

/** The number at the start of a text of digits and points, or null: "1.2.3" gives 1.2. */
export function Util_parseDecimal(text: string): number | null {
  const number = /^-?[\d.]+$/.test(text) ? Number.parseFloat(text) : Number.NaN;
  return Number.isNaN(number) ? null : number;
}

export function Util_padZeros(number: number, width: number): string {
  return String(number).padStart(width, "0");
}

/** Whether a thousand is written "1,000". */
export function Util_groupsByComma(locale: string): boolean {
  return (1000).toLocaleString(locale).includes(",");
}

/**
 * A number as somebody wrote it, in digits and a point: "12,5", "1,234.5", "1.234,5" and "1 234,5" are all taken. "1,000"
 * is one in some languages and a thousand in others: it counts where the reader's own language writes a thousand so, or
 * else not.
 */
export function Util_plainNumber(written: string, locale: string): string | null {
  const text = written.trim().replace(/(?<=\d)[\s'’](?=\d{3}\b)/g, "");
  if (/^-?[1-9]\d{0,2}(,\d{3})+(\.\d+)?$/.test(text)) {
    const isClear = /,.*[,.]/.test(text) || Util_groupsByComma(locale);
    return isClear ? text.replaceAll(",", "") : null;
  }
  const isGroupedByPoints = /^-?[1-9]\d{0,2}(\.\d{3})+(,|\.\d{3}$)/.test(text);
  const number = (isGroupedByPoints ? text.replaceAll(".", "") : text).replace(",", ".");
  return /^-?\d*\.?\d*$/.test(number) ? number : null;
}

/** A number that is already written out, with the locale's decimal mark: "5,2" in German. */
export function Util_decimalText(number: string, locale: string): string {
  return number.replace(".", (0.5).toLocaleString(locale).charAt(1));
}

export function Util_roundTo(number: number, decimals: number): number;
export function Util_roundTo(number: number | null, decimals: number): number | null;
export function Util_roundTo(number: number | null, decimals: number): number | null {
  return number === null ? null : Number(number.toFixed(decimals));
}

/** The remainder, never negative for a positive n. */
export function Util_mod(a: number, n: number): number {
  return ((a % n) + n) % n;
}

/** What people type for letters that are more than a plain one with an accent. "ς" is "σ" at the end of a word. */
const typedFor: Record<string, string> = {
  ß: "ss",
  æ: "ae",
  œ: "oe",
  ø: "o",
  đ: "d",
  ł: "l",
  ı: "i",
  ς: "σ",
};

/** As people type it in a hurry: "Café" gives "cafe". Marks that make another letter stay, as in "й" and "が". */
export function Util_plainText(text: string): string {
  const small = text.toLowerCase();
  if (!/[^ -~]/.test(small)) return small; // most are, and a list may have twenty thousand
  return small
    .normalize("NFD")
    .replace(/(?<![иі])[\u0300-\u036f\u064b-\u0655]/g, "")
    .normalize("NFC")
    .replace(/[ßæœøđłıς]/g, (letter) => typedFor[letter]!);
}

/** The plain text to look for. Keyboards end a suggested word with a space; a space alone is meant. */
export function Util_searchedText(typed: string): string {
  const text = Util_plainText(typed);
  return text.trimEnd() || text;
}

/** Tells which texts contain what was typed. */
export function Util_textSearch(typed: string): (text: string) => boolean {
  const wanted = Util_searchedText(typed);
  return (text) => Util_plainText(text).includes(wanted);
}

/**
 * Who types accents means them: what has them as typed comes first. Else "José" would stand behind each Joseph, and a
 * short list would leave him out.
 */
export function Util_meantFirst<Item>(
  found: readonly Item[],
  typed: string,
  textOf: (item: Item) => string,
): readonly Item[] {
  const written = typed.trimEnd().normalize().toLowerCase();
  if (written === Util_searchedText(typed)) return found;
  const byMeaning = Util_groupBy(found, (item) => textOf(item).normalize().toLowerCase().includes(written));
  return [true, false].flatMap((isMeant) => byMeaning.get(isMeant) ?? []);
}

function firstCharacter(word: string): string {
  return [...word][0] ?? ""; // by characters: a name may begin with one that takes two code units
}

/** By character code: capitals come before small letters. */
export function Util_compareTexts(a: string, b: string): number {
  if (a === b) return 0;
  return a < b ? -1 : 1;
}
