/*
 * Checks the joining of lists that several people extend at once. Each case is written as short
 * texts, which the helpers turn into answers with ids, times and links to the answer they
 * replaced.
 */
import { expect, test } from "vitest";
import type { PhotoFile } from "./answer-model.ts";
import { joinedList, type ListAnswer } from "./joined-lists.ts";
import { answer } from "./test-flow.ts";

/**
 * "a:x" is photo a with drawing x; a plain "a" leaves the annotation key out altogether.
 */
const photo = (text: string): PhotoFile => {
  const [photo, annotation] = text.split(":");
  return { type: "PhotoFile", photo: photo!, ...(annotation && { annotation }) };
};

/** "a b:x < 1" holds two photos, one with a drawing, and has replaced the first answer. "@4" tells its time. */
function listAnswer(text: string, index: number): ListAnswer {
  // "a c@4 < 3" gives the photos a and c, second 4 and the replaced answer 3.
  const [, photos, seconds, replaced] = /^([^@<]*)(?:@(\d))?(?: < (\d))?$/.exec(text)!;
  const files = photos!.split(" ").filter(Boolean).map(photo);
  // Ids count from 1 by position in the row, so "< 1" refers to the row's first text.
  const more = { id: `${index + 1}`, oldAnswer: replaced ?? null };
  return answer("photos", "extensible-files", files, Number(seconds ?? index + 1), more) as ListAnswer;
}

// A replaced id that is not in the row, such as 9, stands for an answer that has not arrived.
test.each([
  // the answers, oldest first; what the element should hold, or null when the newest holds it
  ["one person adds", ["a", "a b < 1"], null],
  ["one person takes away", ["a b", "b < 1", " < 2"], null],
  ["two people begin", ["a", "b"], "a b"],
  ["two people add", ["a", "a b < 1", "a c < 1"], "a b c"],
  ["one takes away what the other has still seen", ["a b", "b < 1", "a b c < 1"], "b c"],
  ["one takes away, then the other adds", ["a b", "a b c < 1", "b < 1"], "b c"],
  ["one draws on a photo, the other adds one", ["a", "a:x < 1", "a b < 1"], "a:x b"],
  ["both draw on one photo", ["a", "a:x < 1", "a:y < 1", "a:y b < 3"], null],
  ["it has been joined already", ["a", "b", "b a < 2"], null],
  [
    "two devices have joined it, one of which knew less",
    ["a", "b", "c", "a c@4 < 3", "a b c@4 < 3"],
    "a b c",
  ],
  ["the answer before has not come yet", ["a b < 9"], null],
])("%s: %j", (_, texts, expected) => {
  const joined = joinedList(texts.map(listAnswer));
  expect(joined).toEqual(expected?.split(" ").map(photo) ?? null);
});
