import { html, type TemplateResult } from "lit-html";
import { Shared_assetBase } from "../base/util/elements.ts";

/** The sheets that have been loaded, by tag. With its sheet here, an element has its shape from the first frame. */
const kept = new Map<string, CSSStyleSheet>();

export function sheetLink(tag: string): TemplateResult {
  return html`<link rel="stylesheet" type="text/css" href=${sheetAddress(tag)} />`;
}

/** Fetches a sheet ahead of its elements. The page itself does not apply it. */
export function keepSheet(tag: string): void {
  const link = document.createElement("link");
  Object.assign(link, { rel: "stylesheet", media: "print", href: sheetAddress(tag) });
  link.addEventListener("load", () => {
    const sheet = copyOf(link.sheet!);
    if (sheet) kept.set(tag, sheet);
    link.remove();
  });
  link.addEventListener("error", () => link.remove());
  document.head.append(link);
}

/** Styles an element's place without a link, if its sheet is here. */
export function applyKeptSheet(tag: string, place: DocumentOrShadowRoot): boolean {
  const sheet = kept.get(tag);
  if (!sheet) return false;
  if (!place.adoptedStyleSheets.includes(sheet)) place.adoptedStyleSheets.unshift(sheet);
  return true;
}

/** Null where the page runs from files, and the browser does not let it read the sheet's rules. */
function copyOf(sheet: CSSStyleSheet): CSSStyleSheet | null {
  try {
    const copy = new CSSStyleSheet();
    copy.replaceSync(Array.from(sheet.cssRules, ({ cssText }) => cssText).join(""));
    return copy;
  } catch {
    return null;
  }
}

export function sheetAddress(tag: string): string {
  return `${Shared_assetBase()}shared/css/${tag}.css`;
}
