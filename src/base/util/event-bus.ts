type Subscription<Event> = {
  handler: (event: Event) => void;
  filter?: (event: Event) => boolean;
  once?: boolean;
};

type OnError = (error: unknown) => void;

/** Delivers events to subscribers in the order in which they subscribed. It never throws. */
export class EventBus<Event> {
  /** A set, because handlers add and remove subscriptions while it is gone through. */
  #subscriptions = new Set<Subscription<Event>>();

  subscribe(handler: (event: Event) => void, filter?: (event: Event) => boolean, once?: boolean): void {
    this.#subscriptions.add({ handler, filter, once });
  }

  /** Removes the oldest subscription of that handler. */
  unsubscribe(handler: (event: Event) => void, onError: OnError): void {
    const oldest = [...this.#subscriptions].find((subscription) => subscription.handler === handler);
    this.#remove(oldest, onError);
  }

  dispatch(event: Event, onError: OnError): void {
    for (const subscription of this.#subscriptions) {
      try {
        if (subscription.filter && !subscription.filter(event)) continue;
        subscription.handler(event);
        if (subscription.once) this.#remove(subscription, onError);
      } catch (error) {
        onError(error);
      }
    }
  }

  waitForNext(filter?: (event: Event) => boolean): Promise<Event> {
    return new Promise((resolve) => this.subscribe(resolve, filter, true));
  }

  #remove(subscription: Subscription<Event> | undefined, onError: OnError): void {
    if (subscription && this.#subscriptions.delete(subscription)) return;
    onError(new Error("Tried to unsubscribe, but could not find subscription"));
  }
}
