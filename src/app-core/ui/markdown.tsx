import markdownIt from "markdown-it";
import { UI_webAddress } from "./web-address.ts";
import "./markdown.css";

/** Markup in the text itself is shown as text. */
const renderer = markdownIt({ html: false });

// Opened in the app's own view, the page would take the place of the app.
renderer.renderer.rules.link_open = (tokens, at, options, _env, self) => {
  const link = tokens[at]!;
  link.attrSet("href", UI_webAddress(String(link.attrGet("href"))));
  link.attrSet("target", "_blank");
  link.attrSet("rel", "noopener noreferrer");
  return self.renderToken(tokens, at, options);
};

/** A text that a customer has written with headings, lists and links. */
export function UI_Markdown({ markdown }: { markdown: string }) {
  // biome-ignore lint/security/noDangerouslySetInnerHtml: the renderer lets no foreign markup through
  return <div className="UI_Markdown" dangerouslySetInnerHTML={{ __html: renderer.render(markdown) }} />;
}
