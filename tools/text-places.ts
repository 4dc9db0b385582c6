/*
 * Parses a file and walks its syntax tree, collecting each text with the place that takes it.
 * `look` hands the place down: expressions that merely pass a value on keep it, others clear it or
 * set their own. Markup in `html` templates is no part of the tree, so `lookAtMarkup` reads it
 * with patterns. Both add to one list, in the order of the walk.
 */
import { parseSync } from "vite";

/** A plain or a translated text in the code, and what takes it: "attribute title", "between tags" … */
export type PlacedText = { place: string; text: string; isTranslated: boolean; start: number };

type Node = { type: string; start: number; end: number; [part: string]: any };

/**
 * Strings in these are module paths or types, not texts.
 */
const withoutTexts = ["ImportDeclaration", "TSTypeAnnotation", "TSTypeAliasDeclaration"];
const translation = /^I18N_(pick|translate)/;

export function placedTexts(file: string, code: string): PlacedText[] {
  const found: PlacedText[] = [];
  const sourceOf = ({ start, end }: Node) => code.slice(start, end);
  // The text is trimmed, but `start` stays that of the node, blanks included.
  const add = ({ start }: Node, place: string, text: string, isTranslated = false) =>
    found.push({ place, text: text.trim(), isTranslated, start });

  function look(node: Node | Node[] | null, place = ""): void {
    if (Array.isArray(node)) for (const one of node) look(one, place);
    if (!node || typeof node !== "object" || !("type" in node) || withoutTexts.includes(node.type)) return;
    const lookInside = (placeOfParts: string) => {
      for (const part of Object.values(node)) look(part, placeOfParts);
    };
    switch (node.type) {
      case "Literal":
      case "JSXText":
        // Numbers, booleans and the like are literals too.
        if (typeof node.value === "string") add(node, place, node.value);
        break;
      case "TemplateElement":
        add(node, place, node.value.cooked);
        break;
      case "JSXElement":
      case "JSXFragment":
        look(node.openingElement);
        look(node.children, "between tags");
        break;
      case "JSXAttribute":
        look(node.value, `attribute ${node.name.name}`);
        break;
      case "Property":
        look(node.value, `field ${node.key.name ?? node.key.value}`);
        break;
      case "ObjectExpression":
        // Languages side by side count as one translated text, kept as source code.
        if (node.properties.some(({ key }: Node) => key?.name === "enGB"))
          add(node, place, sourceOf(node), true);
        else lookInside("");
        break;
      case "CallExpression":
      case "NewExpression": {
        const called = sourceOf(node.callee);
        // Returns without looking at the arguments, or their strings would count as plain texts as
        // well.
        if (translation.test(called)) return void add(node, place, sourceOf(node), true);
        look(node.callee);
        for (const [index, one] of node.arguments.entries()) look(one, `argument ${index + 1} of ${called}`);
        break;
      }
      case "TaggedTemplateExpression":
        if (sourceOf(node.tag) === "html") lookAtMarkup(node.quasi);
        break;
      case "BinaryExpression":
        if (node.operator === "+") lookInside(place); // what is compared does not show
        break;
      // What takes one of these takes its parts.
      case "ConditionalExpression":
      case "LogicalExpression":
      case "TemplateLiteral":
      case "JSXExpressionContainer":
        lookInside(place);
        break;
      default:
        lookInside("");
    }
  }

  // Expressions are looked at first, so their texts come before those of the markup around them.
  function lookAtMarkup({ quasis, expressions }: Node): void {
    // Lets text before the first tag match like text after one.
    let markup = ">";
    for (const [index, quasi] of quasis.entries()) {
      markup += quasi.value.cooked;
      // An attribute still open at the end takes the expression: after `<img alt="Photo" title=`
      // that is `title`.
      const attribute = /([\w-]+)="?[^"<>=]*$/.exec(markup)?.[1];
      look(expressions[index], attribute ? `attribute ${attribute}` : "between tags");
    }
    // All these texts get the start of the template's first part, not their own.
    for (const [, attribute, value, text] of markup.matchAll(/([\w-]+)="([^"]*)"|>([^<>]+)/g))
      add(quasis[0], attribute ? `attribute ${attribute}` : "between tags", value ?? text!);
  }

  look(parseSync(file, code).program as unknown as Node);
  return found;
}
