type Id = number | string;
export type Stored<Item> = { changed: number; deleted?: true; item: Item };

/** Records of one kind, each with the moment of its last change, so that a sync can ask for what is new. */
export class Table<Item extends object> {
  #rows = new Map<Id, Stored<Item>>();
  #key: keyof Item;
  #changeTime: () => number;

  constructor(key: keyof Item, changeTime: () => number) {
    this.#key = key;
    this.#changeTime = changeTime;
  }

  get(id: Id | undefined): Item | undefined {
    const row = id === undefined ? undefined : this.#rows.get(id);
    return row?.deleted ? undefined : row?.item;
  }

  all(): Item[] {
    return this.rows().flatMap((row) => (row.deleted ? [] : [row.item]));
  }

  find(matches: (item: Item) => boolean): Item | undefined {
    return this.all().find(matches);
  }

  /** Records changed after a moment; of a deleted one, its last state. */
  changedSince(moment: number): { items: Item[]; deleted: Item[] } {
    const changed = this.rows().filter((row) => row.changed > moment);
    return {
      items: changed.filter((row) => !row.deleted).map((row) => row.item),
      deleted: changed.filter((row) => row.deleted).map((row) => row.item),
    };
  }

  put(item: Item): Item {
    this.#rows.set(item[this.#key] as Id, { changed: this.#changeTime(), item });
    return item;
  }

  /** Changes some fields of a record; nothing happens when it isn't there. */
  change(id: Id | undefined, fields: Partial<Item>): Item | undefined {
    const item = this.get(id);
    return item && this.put({ ...item, ...fields });
  }

  /** A deleted record stays known, so that syncs can tell of it. */
  delete(id: Id): void {
    const row = this.#rows.get(id);
    if (row) this.#rows.set(id, { changed: this.#changeTime(), deleted: true, item: row.item });
  }

  nextId(): number {
    let last = 0;
    for (const id of this.#rows.keys()) if (typeof id === "number" && id > last) last = id;
    return last + 1;
  }

  rows(): Stored<Item>[] {
    return [...this.#rows.values()];
  }

  restore(rows: Stored<Item>[]): void {
    for (const row of rows) this.#rows.set(row.item[this.#key] as Id, row);
  }
}
