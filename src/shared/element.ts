import { html, nothing, render, type TemplateResult } from "lit-html";
import {
  Shared_assetBase,
  Shared_dispatchErrorEvent,
  Shared_dispatchEvent,
  Shared_waitForStylesheet,
} from "../shell/util/elements.ts";
import { Util_errorMessage } from "../shell/util/errors.ts";
import { Util_errorPassThrough } from "../shell/util/functions.ts";
import { commonStyles } from "./common-styles.ts";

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

type Place = {
  /** A shadow root of its own, or its own children, which the page's sheets reach. */
  into?: "shadow root" | "children";
  /** Its sheet is `shared/css/<tag>.css`; "awaited" hides the element until that has loaded. */
  sheet?: "awaited" | "linked" | "none";
};

/**
 * An element that shows what its `html` gives, and draws again after each attribute that it takes.
 * Its state belongs in private fields: React sets a member of an attribute's name instead of the attribute.
 */
export abstract class DrawnElement extends EventedElement {
  static readonly tagName: string;

  static register(): void {
    // biome-ignore lint/complexity/noThisInStatic: every class registers itself
    customElements.define(this.tagName, this as unknown as CustomElementConstructor);
  }

  readonly #place: ShadowRoot | HTMLElement;
  readonly #sheet: NonNullable<Place["sheet"]>;
  #awaitedLink: Element | null = null;

  constructor({ into = "shadow root", sheet = "awaited" }: Place = {}) {
    super();
    this.#place = into === "children" ? this : openShadowRoot(this);
    this.#sheet = sheet;
  }

  /** What the element shows now: `nothing` leaves out its style sheet too. */
  abstract html(): Drawing;

  /** Checks an attribute's text and keeps its value, or throws. */
  protected store(_name: string, _text: string | null): void {}

  draw(): void {
    const drawing = this.html();
    const hasSheet = this.#sheet !== "none" && drawing !== nothing;
    render(hasSheet ? html`${sheetLink(this.localName)}${drawing}` : drawing, this.#place);
    this.#hideUntilStyled();
  }

  attributeChangedCallback(name: string, oldValue: string | null, newValue: string | null): void {
    Shared_attributeChanged(this, name, oldValue, newValue, () => {
      this.store(name, newValue);
      this.draw();
    });
  }

  connectedCallback(): void {
    this.#awaitedLink = null; // a link loads again whenever it comes into the page
    if (this.#place === this) this.draw();
    else this.#hideUntilStyled();
  }

  #hideUntilStyled(): void {
    if (this.#sheet !== "awaited" || !this.isConnected) return;
    const link = this.#place.querySelector("link");
    if (!link || link === this.#awaitedLink) return;
    this.#awaitedLink = link;
    Shared_waitForStylesheet(this, "link");
  }
}

export function sheetLink(tag: string): TemplateResult {
  return html`<link rel="stylesheet" type="text/css" href="${Shared_assetBase()}shared/css/${tag}.css" />`;
}

function openShadowRoot(element: Element): ShadowRoot {
  const root = element.attachShadow({ mode: "open" });
  root.adoptedStyleSheets = [commonStyles];
  return root;
}
