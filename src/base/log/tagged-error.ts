export type Extra = Record<string, unknown>;
export type Tags = Record<string, string | number | boolean | null | undefined>;

/** An error that carries data and labels of its own into the report. */
export class TaggedError extends Error {
  override name = "TaggedError";
  readonly extra?: Extra;
  readonly tags?: Tags;

  constructor(message: string, extra?: Extra, tags?: Tags) {
    super(message);
    this.extra = extra;
    this.tags = tags;
  }
}
