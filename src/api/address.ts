/*
 * Builds the part of a request's address that follows the server: the pattern with its params
 * filled in, then the query if it has any entries. `Error` is thrown for params that do not fit
 * the pattern.
 */
import type { RequestArgs, RequestQuery } from "./request.ts";

/** The path and query of a request. */
export function requestPath(pattern: string, { params, query }: RequestArgs): string {
  const search = queryString(query ?? {});
  return fillPattern(pattern, params) + (search && `?${search}`);
}

function fillPattern(pattern: string, params: RequestArgs["params"]): string {
  if (!params) return pattern;
  let path = pattern;
  for (const [name, value] of Object.entries(params)) {
    if (!path.includes(`:${name}`)) throw new Error(`Pattern "${pattern}" does not contain param "${name}"`);
    // The value is given through a function, since in a plain replacement string a `$&` would be
    // read as a command.
    path = path.replace(`:${name}`, () => String(value));
  }
  if (path.includes(":")) throw new Error(`Failed to replace all params in pattern: ${path}`);

  // Values are encoded only after the check above: it refuses a value with a colon.
  return Object.entries(params).reduce(
    (encoded, [name, value]) => encoded.replace(`:${name}`, () => encodeURIComponent(String(value))),
    pattern,
  );
}

function queryString(query: RequestQuery): string {
  const search = new URLSearchParams();
  for (const [name, value] of Object.entries(query)) {
    for (const item of Array.isArray(value) ? value : [value]) {
      // Inside a list too, an absent item is left out.
      if (item == null) continue;
      search.append(name, item instanceof Date ? item.toISOString() : String(item));
    }
  }
  // A real plus is already `%2B` here, so a remaining `+` stands for a space.
  return search.toString().replaceAll("+", "%20");
}
