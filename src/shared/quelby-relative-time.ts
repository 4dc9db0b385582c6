/*
 * Draws the distance between an instant and now, and sets a timer for the next change of phrase.
 * Each draw ends in resetTimeout, so a changed attribute, a wake or a finished wait all set the
 * timer anew from the current clock. The timer and the document listener last only while the
 * element is connected.
 */
import { html, nothing } from "lit-html";
import { Util_formatDate, Util_msBetween } from "../base/util/dates.ts";
import { Util_longestTimer } from "../base/util/time.ts";
import { DrawnElement } from "./element.ts";
import { Shared_relativeTimeRangeIndex, Shared_relativeTimeRanges } from "./relative-time-ranges.ts";
import { Shared_relativeTimeText } from "./relative-time-text.ts";
import { Shared_dateSchema, Shared_languageSchema, Shared_localeSchema } from "./schemas.ts";

/** How far an instant is from now. It draws again exactly when the phrase changes. */
export class RelativeTime extends DrawnElement {
  static override readonly tagName = "quelby-relative-time";
  static readonly observedAttributes = ["lang", "locale", "time", "fake-now"];
  #language: string | null = null;
  #locale: string | null = null;
  #time: Date | null = null;
  #fakeNow: Date | null = null;
  #timeout: ReturnType<typeof setTimeout> | undefined;

  /** Timers stand still while the device sleeps. */
  readonly #onWake = () => this.draw();

  override connectedCallback(): void {
    super.connectedCallback();
    document.addEventListener("visibilitychange", this.#onWake);
  }

  disconnectedCallback(): void {
    clearTimeout(this.#timeout);
    // The document would otherwise keep the removed element alive and go on redrawing it.
    document.removeEventListener("visibilitychange", this.#onWake);
  }

  protected override store(name: string, text: string | null): void {
    if (name === "lang") this.#language = Shared_languageSchema(text);
    else if (name === "locale") this.#locale = Shared_localeSchema(text);
    else if (name === "time") this.#time = Shared_dateSchema(text);
    else this.#fakeNow = Shared_dateSchema(text);
  }

  now(): Date {
    return this.#fakeNow ?? new Date();
  }

  override html() {
    const time = this.#time;
    if (!time) return nothing;
    const locale = this.#locale ?? "en-GB";
    const phrase = Shared_relativeTimeText(this.#language ?? "en-GB", locale, time, this.now());
    const tooltip = Util_formatDate(locale, time, { dateStyle: "medium", timeStyle: "medium" });
    return html`<div id="label" title=${tooltip}>${phrase}</div>`;
  }

  override draw(): void {
    super.draw();
    this.resetTimeout();
  }

  /** Waits until the difference enters the next range. */
  resetTimeout(): void {
    // At most one timer is pending, however many draws follow one another.
    clearTimeout(this.#timeout);
    const time = this.#time;
    if (!time || !this.isConnected) return;
    const now = this.now();
    const index = Shared_relativeTimeRangeIndex(time, now);
    const next = Shared_relativeTimeRanges[index + 1];
    // After the last range there is no change to wait for. An index of -1 must stop here too, or
    // range 0 would pass as the next one.
    if (index === -1 || !next) return;
    // The difference shrinks as time passes. With 90 seconds left and a next max of 60 seconds,
    // the wait is 30 seconds.
    const delay = Util_msBetween(time, now) - next.max;
    // A wait too long for one timer is split: the first part ends in a new calculation without a
    // draw, as the phrase has not changed yet.
    if (delay > Util_longestTimer) this.#timeout = setTimeout(() => this.resetTimeout(), Util_longestTimer);
    else this.#timeout = setTimeout(() => this.draw(), delay);
  }
}
