import type { TemplateResult } from "lit-html";
import { html, unsafeStatic } from "lit-html/static.js";
import type { IconName } from "./icon-names.ts";

const files = import.meta.glob<string>("./icons/*.svg", { eager: true, query: "?raw", import: "default" });

/** The picture as markup, which the sheets of its place size and colour. */
export function Shared_iconPicture(name: IconName): TemplateResult {
  return html`${unsafeStatic(files[`./icons/${name}.svg`]!)}`;
}
