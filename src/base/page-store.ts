import type { PageAction } from "./dispatcher.ts";

/**
 * What the pages of one thing share while the app runs. A change tells nobody by itself: `emitChange` has the pages look
 * again, once for all changes that belong together.
 */
export class PageStore<State extends object> {
  readonly #atStart: () => State;
  readonly #listeners = new Set<() => void>();
  #state: State;
  /** How often the pages were told. */
  changes = 0;

  constructor(atStart: () => State) {
    this.#atStart = atStart;
    this.#state = atStart();
  }

  get(): Readonly<State> {
    return this.#state;
  }

  change(part: Partial<State>): void {
    this.#state = { ...this.#state, ...part };
  }

  /** For the table of a store's actions. */
  setter =
    <Key extends keyof State>(key: Key) =>
    (value: State[Key]): void =>
      this.change({ [key]: value } as unknown as Partial<State>);

  /** For the next person on the device: nothing at all is left. */
  reset(): void {
    this.#state = this.#atStart();
  }

  emitChange(): void {
    this.changes += 1;
    for (const listener of [...this.#listeners]) listener();
  }

  addChangeListener(listener: () => void): void {
    this.#listeners.add(listener);
  }

  removeChangeListener(listener: () => void): void {
    this.#listeners.delete(listener);
  }
}

type Changes = Record<string, (data: any) => void>;

/**
 * Follows the actions of a store. Of the quiet ones pages see the outcome with the next change: send them before one that
 * the pages hear.
 */
export function actionHandler<State extends object>(
  store: PageStore<State>,
  changes: Changes,
  { quiet = [] as readonly string[], complaint = "" },
): (action: PageAction) => void {
  return ({ actionType, data }) => {
    if (!actionType) throw new Error(complaint);
    if (!Object.hasOwn(changes, actionType)) return; // another store's
    changes[actionType]!(data);
    if (!quiet.includes(actionType)) store.emitChange();
  };
}
