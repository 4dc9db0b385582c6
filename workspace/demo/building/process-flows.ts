/*
 * Builds the questions of a process flow and the routes that join them by question id. Each route
 * pairs a test of the answer with what comes next, either another question or the end.
 */
import type { ProcessFlow } from "../../records.ts";

type Question = ProcessFlow["questions"][number];
type Route = NonNullable<Question["options"]["routes"]>[number];
type Next = NonNullable<Route["next"]>;

export const goTo = (id: number): Next => ({ type: "question", id });
export const done: Next = { type: "end-of-process" };

/**
 * Fits whatever the answer is, so it belongs last: the first fitting route wins, and those after
 * it would not be reached.
 */
export const always = (next: Next, effects: Partial<Route> = {}): Route => ({
  type: "any",
  next,
  ...effects,
});
export const when = (value: unknown, next: Next, effects: Partial<Route> = {}): Route => ({
  type: "equals",
  value,
  next,
  ...effects,
});

/** The first route that fits the answer says what follows. */
export const question = (
  id: number,
  type: string,
  label: string,
  routes: Route[],
  options: object = {},
): Question => ({ ...{ id, type, label }, options: { ...options, routes } });

/** What a unit shows of its answer. */
export const pill = (icon: string, text: string) => ({
  icon,
  style: {},
  content: [{ type: "text", value: text }],
});
