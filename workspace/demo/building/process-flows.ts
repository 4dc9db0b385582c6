export const goTo = (id: number) => ({ type: "question", id });
export const done = { type: "end-of-process" };

export const always = (next: object, effects: object = {}) => ({ type: "any", next, ...effects });
export const when = (value: unknown, next: object, effects: object = {}) => ({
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
  routes: object[],
  options: object = {},
) => ({ ...{ id, type, label }, options: { ...options, routes } });

/** What a unit shows of its answer. */
export const pill = (icon: string, text: string) => ({
  icon,
  style: {},
  content: [{ type: "text", value: text }],
});
