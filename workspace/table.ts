export type Id = number | string;
export type Stored<Item> = { changed: number; deleted?: true; item: Item };

/** Records of one kind, each with the moment of its last change, so that a sync can ask for what is new. */
export class Table<Item extends object> {
  #rows = new Map<Id, Stored<Item>>();
  #tick: () => number;
  #key: keyof Item & string;

  constructor(tick: () => number, key: keyof Item & string) {
    this.#tick = tick;
    this.#key = key;
  }

  get(id: Id): Item | undefined {
    const row = this.#rows.get(id);
    return row && !row.deleted ? row.item : undefined;
  }

  all(): Item[] {
    return this.rows()
      .filter((row) => !row.deleted)
      .map((row) => row.item);
  }

  put(item: Item): Item {
    this.#rows.set(item[this.#key] as Id, { changed: this.#tick(), item });
    return item;
  }

  /** Changes some fields of a record; nothing happens when it isn't there. */
  change(id: Id, fields: Partial<Item>): Item | undefined {
    const item = this.get(id);
    return item && this.put({ ...item, ...fields });
  }

  /** A deleted record stays known, so that syncs can tell of it. */
  delete(id: Id): void {
    const row = this.#rows.get(id);
    if (row) this.#rows.set(id, { ...row, changed: this.#tick(), deleted: true });
  }

  nextId(): number {
    return Math.max(0, ...[...this.#rows.keys()].filter((id) => typeof id === "number")) + 1;
  }

  rows(): Stored<Item>[] {
    return [...this.#rows.values()];
  }

  restore(rows: Stored<Item>[]): void {
    for (const row of rows) this.#rows.set(row.item[this.#key] as Id, row);
  }
}
