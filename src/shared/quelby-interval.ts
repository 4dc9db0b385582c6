/*
 * Runs one repeating timer per element and dispatches an event at each tick. Connecting,
 * disconnecting and a new `timeout` all go through reset, which drops the old timer before it
 * decides whether to start another.
 */
import { Shared_dispatchEvent } from "../base/util/elements.ts";
import { Util_longestTimer } from "../base/util/time.ts";
import { Shared_attributeChanged } from "./element.ts";
import { Shared_nonNegativeIntegerSchema } from "./schemas.ts";

/** Announces a tick every `timeout` milliseconds while it is on the page. */
export class Interval extends HTMLElement {
  static readonly observedAttributes = ["timeout"];
  #timeout: number | null = null;
  #interval: ReturnType<typeof setInterval> | undefined;

  static register(): void {
    customElements.define("quelby-interval", Interval);
  }

  connectedCallback(): void {
    this.reset();
  }

  /**
   * After a removal isConnected is false, so reset only clears the timer.
   */
  disconnectedCallback(): void {
    this.reset();
  }

  attributeChangedCallback(name: string, oldValue: string | null, newValue: string | null): void {
    Shared_attributeChanged(this, name, oldValue, newValue, () => {
      this.#timeout = Shared_nonNegativeIntegerSchema(newValue);
      this.reset();
    });
  }

  reset(): void {
    clearInterval(this.#interval);
    if (!this.isConnected || this.#timeout === null) return;
    const tick = () => Shared_dispatchEvent(this, "quelby-interval::tick");
    // A delay beyond a browser timer's limit would fire at once, so longer ones are capped.
    this.#interval = setInterval(tick, Math.min(this.#timeout, Util_longestTimer));
  }
}
