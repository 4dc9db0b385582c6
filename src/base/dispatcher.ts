export type PageAction = { actionType: string; data?: any; payload?: any };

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
