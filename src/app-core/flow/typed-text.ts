const typingPause = 500;

/** What a field's text stands for. */
export type TypedField<Value> = {
  /** The value that the report holds now. */
  value: Value;
  toText(value: Value): string;
  toValue(text: string): Value;
  /** Tells whether it was kept. */
  write(value: Value): Promise<boolean>;
};

/**
 * A text on its way from a field into the report. It is written when the typing pauses and when the field is left
 * or goes away, if it says something new. Until it is kept, the field holds on to it.
 */
export class TypedText<Value> {
  /** Null while the field shows what the report holds. */
  text: string | null = null;
  private isUnwritten = false;
  /** The page holds on to it, and writes it with Done, also when the field shows the stored text again. */
  private refused: { value: Value } | null = null;
  private isFocused = false;
  private pause?: ReturnType<typeof setTimeout>;
  private writing: Promise<boolean> | null = null;

  constructor(
    public field: TypedField<Value>,
    private readonly redraw: () => void,
  ) {}

  enter(): void {
    this.isFocused = true;
  }

  type(text: string): void {
    this.isUnwritten = true;
    clearTimeout(this.pause);
    this.pause = setTimeout(() => this.write(), typingPause);
    this.show(text);
  }

  async leave(): Promise<void> {
    this.isFocused = false;
    const { text } = this;
    const isKept = await this.write();
    if (isKept && !this.isFocused && this.text === text) this.show(null);
  }

  /** Tells whether the report holds what was typed. */
  async write(): Promise<boolean> {
    clearTimeout(this.pause);
    if (this.isUnwritten) {
      this.isUnwritten = false;
      const value = this.field.toValue(this.text!);
      const { value: awaited } = this.refused ?? this.field;
      if (value !== this.field.value || value !== awaited) this.writing = this.keep(value);
    }
    return (await this.writing) ?? true;
  }

  private keep(value: Value): Promise<boolean> {
    const writing = this.field.write(value).then((isKept) => {
      this.refused = isKept ? null : { value };
      if (!isKept) this.isUnwritten = true;
      if (this.writing === writing) this.writing = null;
      return isKept;
    });
    return writing;
  }

  private show(text: string | null): void {
    this.text = text;
    this.redraw();
  }
}
