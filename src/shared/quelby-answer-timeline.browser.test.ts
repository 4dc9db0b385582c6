/*
 * Checks the wording of single answers by calling the sentence function directly, and then the
 * timeline element as a host would fill it, attribute by attribute. The second part reads the
 * shadow root and so sees what has been drawn after each step.
 */
import { beforeAll, expect, test } from "vitest";
import { answer } from "../engine/test-flow.ts";
import { answerSentence, type SentencePart } from "./answer-sentence.ts";
import { Shared_registerElements } from "./register.ts";

beforeAll(Shared_registerElements);

/**
 * Joins the plain and the emphasised parts into one string; null, for an answer without a
 * sentence, stays null.
 */
const text = (parts: SentencePart[] | null) =>
  parts?.map((part) => (typeof part === "string" ? part : part.value)).join("") ?? null;

test("says what each answer did", () => {
  const choices = { a: "Pump" };
  const later = (given: Parameters<typeof answerSentence>[0]) =>
    text(answerSentence(given, choices, "en-GB", false));
  // A choice missing from the lookup is shown by its raw key, whereas "a" becomes "Pump".
  expect(later(answer("e", "radio", "gone"))).toBe('changed the selection to "gone"');
  expect(later(answer("e", "checkbox", ["a", "gone"]))).toBe('changed the selection to "Pump, gone"');
  expect(later(answer("e", "text-capture", ""))).toBe('changed the answer to ""');
  expect(later(answer("e", "number", null))).toBe("removed the answer");
  expect(later(answer("e", "confirmation", null))).toBe("removed confirmation");
  expect(later(answer("e", "unit-select", "no-units-available"))).toBe("had no units to select");
  expect(later(answer("e", "reports", ["r"]))).toBeNull();
  const day = { type: "date", date: { year: 2022, month: 12, day: 10 } } as const;
  // The answer counts months from 1 and Date from 0, so month 12 is compared with 11.
  expect(later(answer("e", "datetime", day))).toBe(
    `changed date to "${new Date(2022, 11, 10).toLocaleDateString()}"`,
  );
});

test("lists the answers once it knows all that it needs, whoever gave them", () => {
  const timeline = document.createElement("quelby-answer-timeline");
  document.body.append(timeline);
  const lines = () =>
    [...timeline.shadowRoot!.querySelectorAll(".answer .text")].map((line) => line.textContent!.trim());
  const given = ["yes", "no", "yes"].map((value, index) =>
    answer("e", "yes-no", value as "yes" | "no", index),
  );
  // No user 99 is listed below, so the third line must start without a name.
  given[2]!.user = 99;
  timeline.setAttribute("answers", JSON.stringify(given));
  timeline.setAttribute(
    "users",
    JSON.stringify([{ userId: 1, name: "<b>Ann</b>", profileCircleColor: "red" }]),
  );
  timeline.setAttribute("locale", '"en-GB"');
  expect(lines()).toEqual([]);
  // Null counts as given: it completes what the element waits for, and the lines appear.
  timeline.setAttribute("choices-lookup", "null");
  const [first, second, third] = lines();
  // The markup in the name must come out as text.
  expect(first).toMatch(/^<b>Ann<\/b> selected the option "Yes" on 5 March/);
  expect(second).toContain('changed the selection to "No"');
  expect(third).toMatch(/^changed the selection to "Yes" on/);
  // Three entries are joined by two lines, as the last has none below it.
  expect(timeline.shadowRoot!.querySelectorAll(".line")).toHaveLength(2);

  const details = timeline.shadowRoot!.querySelector(".details")!;
  expect(details.matches(".details-hidden")).toBe(true);
  timeline.shadowRoot!.querySelector("button")!.click();
  expect(details.matches(".details-hidden")).toBe(false);
});
