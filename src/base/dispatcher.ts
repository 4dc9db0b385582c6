type PageAction = { actionType: string; data?: any; payload?: any };

type Callback = (action: PageAction) => void;

/** Feeds the stores of the older pages, in the order in which they registered. */
class Dispatcher {
  #callbacks: Callback[] = [];
  #dispatching = false;

  register(callback: Callback): void {
    this.#callbacks.push(callback);
  }

  dispatch(action: PageAction): void {
    if (this.#dispatching) throw new Error("Cannot dispatch in the middle of a dispatch");
    this.#dispatching = true;
    try {
      for (const callback of this.#callbacks) callback(action);
    } finally {
      this.#dispatching = false;
    }
  }
}

export const AppDispatcher = new Dispatcher();

export type LoadStatus = "ready" | "loading" | "success" | "failure";

/** What every page store has in common: pages listen to "change" and then read the getters. */
export class PageStore {
  #listeners = new Set<() => void>();
  /** How often it has changed. */
  changes = 0;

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
