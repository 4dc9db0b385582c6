import type { DOMPurify } from "dompurify";
import { classNames } from "../class-names.ts";
import type { GuardDeps } from "../error/try-render.tsx";
import { PromiseState_useOnMount } from "./promise-state.tsx";
import { UI_webAddress } from "./web-address.ts";
import "./markdown.css";

let purifier: DOMPurify | undefined;

/** Markup from elsewhere, without what could run in the app or reach beyond its place. Its links open in a new window. */
export function UI_ForeignMarkup({ deps, markup, className }: Props) {
  const loading = PromiseState_useOnMount(deps, loadPurifier, Nothing);
  if (!purifier) return loading.render(Nothing);
  const __html = purifier.sanitize(markup, { FORBID_TAGS: ["style", "form"] });
  // biome-ignore lint/security/noDangerouslySetInnerHtml: made safe just now
  return <div className={classNames("UI_Markdown", className)} dangerouslySetInnerHTML={{ __html }} />;
}

type Props = { deps: GuardDeps; markup: string; className?: string };

const Nothing = () => null;

async function loadPurifier(): Promise<void> {
  if (purifier) return;
  const { default: createPurifier } = await import("dompurify");
  const own = createPurifier(window);
  own.addHook("afterSanitizeAttributes", (node) => {
    const address = node.getAttribute("href");
    if (address === null) return;
    node.setAttribute("href", UI_webAddress(address));
    // Opened in the app's own view, the page would take the place of the app.
    node.setAttribute("target", "_blank");
    node.setAttribute("rel", "noopener");
  });
  purifier = own;
}
