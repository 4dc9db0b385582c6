import { type PlacedText, placedTexts } from "./text-places.ts";

const screens = /^(shared|app-core|pages)\//;
const forCode = /^(attribute (class\w*|key|name)|field context)$/;
const isWord = (text = "") => /^\p{Lu}?[\p{Ll}'’]+[.,:!?…]?$/u.test(text);

/**
 * Finds texts that people would read in English in every language. The translated texts show where people read: an
 * attribute, a field or an argument that takes one of them must not get a plain text anywhere. Between tags, or as a
 * sentence in a screen, a text is for people in any case.
 */
export function plainTexts(files: [file: string, code: string][]) {
  const found = files.flatMap(([file, code]) =>
    placedTexts(file, code).map((one) => ({ ...one, file, code })),
  );
  const read = new Set(found.flatMap(({ isTranslated, place }) => (isTranslated && place ? [place] : [])));

  function isForPeople({ place, text }: PlacedText, file: string): boolean {
    if (!/\p{L}{2}/u.test(text) || forCode.test(place)) return false;
    const [first, second] = text.split(/\s+/);
    const beginsLikeText = /^\p{Lu}/u.test(text) && isWord(first);
    switch (place.split(" ")[0]) {
      case "between":
        return true;
      case "attribute":
        return beginsLikeText || read.has(place);
      case "argument":
        return beginsLikeText && read.has(place);
      default:
        return beginsLikeText && screens.test(file) && (isWord(second) || read.has(place));
    }
  }

  // A translated text has to be written out: only so can the catalogues be compared with it.
  const isHidden = ({ text }: PlacedText) => /\benGB\b(?!:\s*["'])/.test(text);
  return found
    .filter((one) => (one.isTranslated ? isHidden(one) : isForPeople(one, one.file)))
    .map(({ file, code, start, text }) => ({ file, line: code.slice(0, start).split("\n").length, text }));
}
