export type Params = Record<string, string>;

/** Percent-encodes all but letters, digits and "-", ".", "_", "~". */
export function encode(text: string): string {
  return encodeURIComponent(text).replace(
    /[!'()*]/g,
    (character) => `%${character.charCodeAt(0).toString(16).toUpperCase()}`,
  );
}

/** Scanned and typed addresses may have a "%" that begins no escape: such a text is kept as it is. */
export function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/** The pattern with its parameters filled in; an optional part without a value is left out. */
export function Rout_fill(
  pattern: string,
  params: Record<string, string | number | null | undefined>,
): string {
  return pattern
    .replace(/\(([^)]*:(\w+))\)/g, (_, part, name) => (params[name] == null ? "" : part))
    .replace(/:(\w+)/g, (_, name) => encode(String(params[name])));
}

/** The parameters of `path`, or null when the pattern does not cover the whole of it. */
export function Rout_match(pattern: string, path: string): Params | null {
  const found = expression(pattern).exec(path);
  if (!found) return null;
  const present = Object.entries(found.groups ?? {}).filter(([, value]) => value !== undefined);
  return Object.fromEntries(present.map(([name, value]) => [name, decode(value)]));
}

const expressions = new Map<string, RegExp>();

function expression(pattern: string): RegExp {
  const known = expressions.get(pattern);
  if (known) return known;
  const source = pattern
    .replaceAll("(", "(?:")
    .replaceAll(")", ")?")
    .replace(/:(\w+)/g, "(?<$1>[^/]+)");
  const compiled = new RegExp(`^${source}$`);
  expressions.set(pattern, compiled);
  return compiled;
}
