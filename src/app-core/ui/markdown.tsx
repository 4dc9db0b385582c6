import markdownIt from "markdown-it";
import "../../css/markdown.css";

/** Markup in the text itself is shown as text. */
const renderer = markdownIt({ html: false });

// In the app's own view the page would take the place of the app.
renderer.renderer.rules.link_open = (tokens, at, options, _env, self) => {
  tokens[at]!.attrSet("target", "_blank");
  tokens[at]!.attrSet("rel", "noopener noreferrer");
  return self.renderToken(tokens, at, options);
};

/** A text that a customer has written with headings, lists and links. */
export function UI_Markdown({ markdown }: { markdown: string }) {
  // biome-ignore lint/security/noDangerouslySetInnerHtml: the renderer lets no foreign markup through
  return <div className="UI_Markdown" dangerouslySetInnerHTML={{ __html: renderer.render(markdown) }} />;
}
