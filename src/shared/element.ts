import { html, nothing, render, type TemplateResult } from "lit-html";
import {
  Shared_dispatchErrorEvent,
  Shared_dispatchEvent,
  Shared_waitForStylesheet,
} from "../base/util/elements.ts";
import { Util_errorMessage } from "../base/util/errors.ts";
import { Util_errorPassThrough } from "../base/util/functions.ts";
import { commonStyles } from "./common-styles.ts";
import { applyKeptSheet, keepSheet, sheetLink } from "./element-sheets.ts";

/** Names the events that `Shared_wrapElement` hands to its host as callbacks. */
export class EventedElement extends HTMLElement {
  events?: readonly string[];
}

export class AttributeChangeError extends Error {
  constructor(
    name: string,
    readonly oldValue: string | null,
    readonly newValue: string | null,
    readonly catchError: unknown,
  ) {
    super(`Error trying to change ${name} from ${oldValue} to ${newValue}: ${Util_errorMessage(catchError)}`);
    this.name = name;
  }
}

/** Takes a changed attribute. One that `apply` refuses is announced and removed, so it counts as absent. */
export async function Shared_attributeChanged(
  element: Element,
  name: string,
  oldValue: string | null,
  newValue: string | null,
  apply: () => void,
): Promise<void> {
  if (oldValue === newValue) return;
  try {
    apply();
  } catch (failure) {
    const error = new AttributeChangeError(name, oldValue, newValue, failure);
    Shared_dispatchErrorEvent(element, "attributeChangedError", error);
    element.removeAttribute(name);
    Util_errorPassThrough(error);
    return;
  }
  await null; // several attributes set in one go are announced together, after the last one
  Shared_dispatchEvent(element, "attributeChanged", { name, oldValue, newValue });
}

type Drawing = TemplateResult | typeof nothing;

/**
 * An element that shows what its `html` gives: when it comes into the page, and after each attribute it takes.
 * Its state belongs in private fields: React sets a member of an attribute's name instead of the attribute.
 */
export abstract class DrawnElement extends EventedElement {
  static readonly tagName: string;
  /** Where it draws: a shadow root of its own, or its own children, which the page's sheets reach. */
  static readonly place: "shadow root" | "children" = "shadow root";
  /** Its sheet is `shared/css/<tag>.css`; "awaited" hides the element until that has loaded. */
  static readonly sheet: "awaited" | "linked" | "none" = "awaited";

  static register(): void {
    // biome-ignore-start lint/complexity/noThisInStatic: every class registers itself
    customElements.define(this.tagName, this as unknown as CustomElementConstructor);
    if (this.sheet !== "none") keepSheet(this.tagName);
    // biome-ignore-end lint/complexity/noThisInStatic: every class registers itself
  }

  readonly #place: ShadowRoot | this;
  #awaitedLink: Element | null = null;

  constructor() {
    super();
    this.#place = this.#kind.place === "children" ? this : openShadowRoot(this);
  }

  /** What the element shows now: `nothing` leaves out its style sheet too. */
  abstract html(): Drawing;

  /** Checks an attribute's text and keeps its value, or throws. */
  protected store(_name: string, _text: string | null): void {}

  draw(): void {
    if (!this.isConnected) return;
    const { sheet } = this.#kind;
    const drawing = this.html();
    const needsLink = drawing !== nothing && sheet !== "none" && !this.#hasKeptSheet();
    render(html`${needsLink ? sheetLink(this.localName) : nothing}${drawing}`, this.#place);
    if (sheet === "awaited") this.#hideUntilLoaded(needsLink ? this.#place.querySelector("link") : null);
  }

  attributeChangedCallback(name: string, oldValue: string | null, newValue: string | null): void {
    Shared_attributeChanged(this, name, oldValue, newValue, () => {
      this.store(name, newValue);
      this.draw();
    });
  }

  connectedCallback(): void {
    this.#hideUntilLoaded(null); // a link loads again whenever it comes into the page
    this.draw();
  }

  get #kind(): typeof DrawnElement {
    return this.constructor as typeof DrawnElement;
  }

  #hasKeptSheet(): boolean {
    const root = this.#place === this ? this.getRootNode() : this.#place;
    return applyKeptSheet(this.localName, root as Document | ShadowRoot);
  }

  #hideUntilLoaded(link: Element | null): void {
    if (link === this.#awaitedLink) return;
    this.#awaitedLink = link;
    if (link) Shared_waitForStylesheet(this, "link");
    else this.classList.remove("Shared__css-has-not-loaded");
  }
}

function openShadowRoot(element: Element): ShadowRoot {
  const root = element.attachShadow({ mode: "open" });
  root.adoptedStyleSheets = [commonStyles];
  return root;
}
