import type { AnswerType, AnswerValues, ExtensibleFile, FlowAnswer } from "./answer-model.ts";
import { Flow_extensibleFileId } from "./answers.ts";
import { isDeepEqual } from "./deep-equal.ts";

/** Some answers hold a list. True where people add to it at the same time, each to what their own device knows. */
const growsTogether: {
  [Type in AnswerType as AnswerValues[Type] extends unknown[] ? Type : never]: boolean;
} = {
  "extensible-files": true,
  "files-select": true,
  reports: true,
  checkbox: false,
  dropdown: false,
  "image-select": false,
  photo: false,
};

export type ListAnswer = Extract<FlowAnswer, { type: "extensible-files" | "files-select" | "reports" }>;

type Item = ExtensibleFile | string;

export const isListAnswer = (answer: FlowAnswer): answer is ListAnswer =>
  growsTogether[answer.type as keyof typeof growsTogether] === true;

/**
 * What the element of these answers should hold: all that any of them ever held, less what one of them took away from
 * the answer before it. Null when its newest answer holds just that. Every device comes to the same result.
 */
export function joinedList(answers: readonly ListAnswer[]): Item[] | null {
  const inOrder = [...answers].sort((a, b) => a.timestamp.getTime() - b.timestamp.getTime());
  const lists = new Map(inOrder.map((answer) => [answer.id, itemsOf(answer)]));
  const joined = new Map<string, Item>();
  const removed = new Set<string>();
  for (const { id, oldAnswer } of inOrder) {
    const items = lists.get(id)!;
    const before = lists.get(oldAnswer ?? "") ?? new Map<string, Item>();
    for (const [key, item] of items) {
      const isDrawnOn = drawingOn(item) && drawingOn(item) !== drawingOn(before.get(key));
      if (!joined.has(key) || isDrawnOn) joined.set(key, item);
    }
    for (const key of before.keys()) if (!items.has(key)) removed.add(key);
  }
  for (const key of removed) joined.delete(key);

  const isJoined = (answer: ListAnswer) => {
    const items = lists.get(answer.id)!;
    return (
      items.size === joined.size && [...joined].every(([key, item]) => isDeepEqual(items.get(key), item))
    );
  };
  const last = inOrder.at(-1)?.timestamp.getTime();
  // There may be several newest ones: two devices may have stored the joined list.
  const newest = inOrder.filter(({ timestamp }) => timestamp.getTime() === last);
  return newest.every(isJoined) ? null : [...joined.values()];
}

function itemsOf({ value }: ListAnswer): Map<string, Item> {
  const items: Item[] = value ?? [];
  return new Map(items.map((item) => [typeof item === "string" ? item : Flow_extensibleFileId(item), item]));
}

const drawingOn = (item: Item | undefined): string | undefined =>
  typeof item === "object" && item.type === "PhotoFile" ? item.annotation : undefined;
