/*
 * Turns a list of answers into a history that can be folded away: a button, then one row for each
 * answer with the person, a sentence and the date. Attributes are parsed and stored one by one,
 * and a change leads to a drawing once answers, users and choices have come. Each row fills a
 * translated line with pieces, while the sentence itself comes from `answerSentence`. The fold
 * state lives in the element alone.
 */
import { html, nothing } from "lit-html";
import type { UserProfile } from "../base/store/session-records.ts";
import { Util_formatDate } from "../base/util/dates.ts";
import type { FlowAnswer } from "../engine/answer-model.ts";
import { I18N_pick, type LanguageTexts } from "../i18n/inline-texts.ts";
import { answerSentence, type ChoicesLookup, type SentencePart } from "./answer-sentence.ts";
import { DrawnElement, Shared_attributeChanged } from "./element.ts";

const showDetails: LanguageTexts = { enGB: "Show details" };
const hideDetails: LanguageTexts = { enGB: "Hide details" };

/**
 * Each language places the three marks itself. A mark is matched by its exact text, so a misspelt
 * one would be shown as it stands.
 */
const line: LanguageTexts = {
  enGB: "{name} {sentence} on {date}",
  deDE: "{name} {sentence} am {date}",
  ptPT: "{name} {sentence} em {date}",
  frFR: "{name} {sentence} le {date}",
  esES: "{name} {sentence} el {date}",
  itIT: "{name} {sentence} il {date}",
  zhCN: "{name} {sentence}于{date}",
  ruRU: "{name} {sentence} {date}",
  srSP: "{name} {sentence} on {date}",
  elGR: "{name} {sentence} στις {date}",
  uk: "{name} {sentence} {date}",
};

const historyIcon = html`<svg class="icon" width="16" height="16" viewBox="0 0 16 16" aria-hidden="true">
  <path d="M2.6 5.2A6 6 0 1 1 2 8M2.2 2.4v3.2h3.2M8 4.8V8l2.2 1.6" />
</svg>`;

type Profile = Pick<UserProfile, "userId" | "name" | "profileCircleColor">;

/** Who answered an element, with what and when: one entry an answer, oldest first. */
export class AnswerTimeline extends DrawnElement {
  static override readonly tagName = "quelby-answer-timeline";
  static readonly observedAttributes = ["answers", "choices-lookup", "language", "users", "locale", "bare"];

  override events = [];
  #answers: FlowAnswer[] | null = null;
  /**
   * Undefined means not given yet, while null is given and means no lookup, so the two must stay
   * apart.
   */
  #choices: ChoicesLookup | undefined;
  #users: Profile[] | null = null;
  #language: string | null = null;
  #locale: string | null = null;
  #bare = false;
  #expanded = false;

  /**
   * Storing comes before the check, so that the attribute that completes the set also brings a
   * drawing. If answers or users are taken away, the old drawing stays.
   */
  override attributeChangedCallback(name: string, oldText: string | null, newText: string | null): void {
    Shared_attributeChanged(this, name, oldText, newText, () => {
      this.store(name, newText);
      if (this.#isComplete()) this.draw();
    });
  }

  protected override store(name: string, text: string | null): void {
    if (name === "bare") {
      // This one is plain text, not JSON: non-empty text turns it on.
      this.#bare = Boolean(text);
      return;
    }
    const value = text === null ? null : JSON.parse(text);
    if (name === "answers") this.#answers = value?.map(withDate) ?? null;
    if (name === "choices-lookup") this.#choices = value;
    if (name === "users") this.#users = value;
    if (name === "language") this.#language = value;
    if (name === "locale") this.#locale = value;
  }

  toggleDetails(): void {
    this.#expanded = !this.#expanded;
    this.draw();
  }

  override html() {
    // `toggleDetails` draws without asking whether all is there, so an incomplete element gets an
    // empty list here.
    const entries = this.#isComplete() ? this.#answers! : [];
    return html`
      ${this.#bare ? nothing : this.#header()}
      <div class="details ${this.#expanded || this.#bare ? "" : "details-hidden"}">
        ${entries.map((answer, index) => this.#entry(answer, index === 0, index === entries.length - 1))}
      </div>`;
  }

  #isComplete(): boolean {
    return this.#answers !== null && this.#users !== null && this.#choices !== undefined;
  }

  #header() {
    const text = I18N_pick(this.#language, this.#expanded ? hideDetails : showDetails);
    return html`<button class="header" aria-expanded=${String(this.#expanded)} @click=${() => this.toggleDetails()}>
      ${historyIcon}${text}
    </button>`;
  }

  #entry(answer: FlowAnswer, isFirst: boolean, isLast: boolean) {
    const user = this.#users?.find(({ userId }) => userId === answer.user);
    // The first entry is worded as a choice, later ones as changes. An answer without a sentence
    // gives an empty list, and its row keeps the name and the date.
    const sentence =
      answerSentence(answer, this.#choices ?? null, this.#language, isFirst, this.#locale ?? undefined) ?? [];
    const pieces: Record<string, unknown> = {
      "{name}": html`<span class="user">${user?.name}</span>`,
      "{sentence}": sentence.map(emphasised),
      "{date}": html`<span class="date">${this.#dateText(answer.timestamp)}</span>`,
    };
    // The group in the pattern keeps the marks in the result: "{name} {sentence} on {date}" gives
    // "", "{name}", " ", "{sentence}", " on ", "{date}", "". Marks are then swapped for their
    // pieces and the rest stays text.
    const words = I18N_pick(this.#language, line).split(/(\{\w+\})/);
    return html`<div class="answer">
      <div class="person" aria-hidden="true">
        ${
          user
            ? html`<quelby-profile-circle name=${user.name} color=${user.profileCircleColor}></quelby-profile-circle>`
            : html`<span class="nobody"></span>`
        }
        ${isLast ? nothing : html`<div class="line"></div>`}
      </div>
      <div class="text">${words.map((word) => pieces[word] ?? word)}</div>
    </div>`;
  }

  #dateText(date: Date): string {
    return Util_formatDate(this.#locale ?? undefined, date, {
      day: "numeric",
      month: "long",
      hour: "numeric",
      minute: "numeric",
    });
  }
}

/**
 * JSON has no dates, so the timestamp is made a Date again, on a copy of the answer.
 */
function withDate(answer: FlowAnswer): FlowAnswer {
  return { ...answer, timestamp: new Date(answer.timestamp) };
}

function emphasised(part: SentencePart) {
  return typeof part === "string" ? part : html`<span class="answer-value">${part.value}</span>`;
}
