/*
 * Converts a target between the four columns of a stored post, the compact form that travels to
 * and from the server, and the text values of a page's query. Each direction tries the unit first,
 * then the location, and falls back to the procedure, so a location beside a unit is a detail and
 * not the addressee.
 */
import { Util_parseInteger } from "../../base/util/texts.ts";
import { Post_isLocationTarget, Post_isUnitTarget, type PostTarget } from "../../router/post-targets.ts";
import type { Post } from "../../storage/rows/post.ts";

/** A target spread over the fields of a post: -1 stands for "none". */
type TargetFields = Pick<Post, "unit" | "location" | "workflow" | "procedure">;

/** A target with only the fields that it has. A post of a report without a location carries null. */
export type CompactTarget = Partial<Record<keyof TargetFields, number | null>>;

const none = -1;

export function Post_targetToFields(target: PostTarget): TargetFields {
  const { unit, location, workflow, procedure } = target;
  const rest = { workflow: workflow ?? none, procedure: procedure ?? none };
  if (Post_isUnitTarget(target)) return { unit: unit!, location: location ?? none, ...rest };
  if (Post_isLocationTarget(target)) return { unit: none, location: location!, ...rest };
  return { unit: none, location: none, workflow: none, procedure: procedure! };
}

export function Post_fieldsToTarget({ unit, location, workflow, procedure }: TargetFields): CompactTarget {
  const rest = { ...present({ workflow }), ...present({ procedure }) };
  // With unit -1, location 3, workflow -1 and procedure 5, this line is passed over and the next
  // gives location 3 and procedure 5.
  if (isPresent(unit)) return { unit, ...present({ location }), ...rest };
  if (isPresent(location)) return { location, ...rest };
  return { procedure };
}

/** The target that the query of a page names. */
export function Post_targetFromQuery(query: Partial<Record<keyof TargetFields, string>>): PostTarget {
  const read = (name: keyof TargetFields) => Util_parseInteger(query[name] ?? "");
  const given = (name: keyof TargetFields) => (read(name) ? { [name]: read(name) } : {});
  const [unit, location] = [read("unit"), read("location")];
  const rest = { ...given("workflow"), ...given("procedure") };
  if (unit !== null) return { unit, ...given("location"), ...rest };
  if (location !== null) return { location, ...rest };
  return { procedure: read("procedure")! };
}

/**
 * Null counts as present, so a report's null location is sent as null, while -1 and undefined are
 * dropped.
 */
const isPresent = (id: number | null | undefined) => id === null || (id !== undefined && id >= 0);

/**
 * Looks at the first value only, so pass one field at a time.
 */
function present(field: CompactTarget): CompactTarget {
  return isPresent(Object.values(field)[0]) ? field : {};
}
