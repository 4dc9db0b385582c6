type Subscription<Event> = {
  handler: (event: Event) => void;
  filter?: (event: Event) => boolean;
  once?: boolean;
};

type OnError = (error: unknown) => void;

/** Delivers events to subscribers in the order in which they subscribed. It never throws. */
export class EventBus<Event> {
  #subscriptions: Subscription<Event>[] = [];

  subscribe(handler: (event: Event) => void, filter?: (event: Event) => boolean, once?: boolean): void {
    this.#subscriptions.push({ handler, filter, once });
  }

  unsubscribe(handler: (event: Event) => void, onError: OnError): void {
    const index = this.#subscriptions.findIndex((subscription) => subscription.handler === handler);
    if (index < 0) onError(new Error("Tried to unsubscribe, but could not find subscription"));
    else this.#subscriptions.splice(index, 1);
  }

  dispatch(event: Event, onError: OnError): void {
    const visited = new Set<Subscription<Event>>();
    // Handlers may add and remove subscriptions meanwhile, so the next one is looked for afresh each time.
    const next = () => this.#subscriptions.find((subscription) => !visited.has(subscription));
    for (let subscription = next(); subscription; subscription = next()) {
      visited.add(subscription);
      try {
        if (subscription.filter && !subscription.filter(event)) continue;
        subscription.handler(event);
        if (subscription.once) this.unsubscribe(subscription.handler, onError);
      } catch (error) {
        onError(error);
      }
    }
  }

  waitForNext(filter?: (event: Event) => boolean): Promise<Event> {
    return new Promise((resolve) => this.subscribe(resolve, filter, true));
  }
}
