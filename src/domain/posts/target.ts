/*
 * Resolves a post's target to a name to show or a page to open. Both functions sort the target
 * with the same guards; the name is looked up asynchronously, while opening goes straight to the
 * router.
 */
import { createLogger } from "../../base/log/create-logger.ts";
import { I18N_slug } from "../../i18n/translate.ts";
import type { BackAction } from "../../router/back-action.ts";
import {
  Post_isLocationTarget,
  Post_isProcedureTarget,
  Post_isUnitTarget,
  type PostTarget,
} from "../../router/post-targets.ts";
import { Rout_toProcedureContent } from "../../router/routes/procedure.ts";
import { Rout_toUnitContent } from "../../router/routes/unit.ts";
import { IDB_locationRead } from "../../storage/legacy-db/repositories.ts";
import { procedures } from "../../storage/main-db/main-db.ts";
import { fetchUnit } from "../workflows/units.ts";
import type { PostView } from "./post-view.ts";

/** Whom a post is addressed to; nothing when the device doesn't know. */
export async function Post_targetName({
  contentType,
  target,
}: Pick<PostView, "contentType" | "target">): Promise<string | undefined> {
  // A report goes by its procedure even when it has a unit or a location, so this check must come
  // before the others.
  if (contentType === "report" || Post_isProcedureTarget(target)) {
    const procedure = target.procedure == null ? undefined : await procedures().get(target.procedure);
    return I18N_slug(procedure?.name);
  }
  // A unit target may carry a location as well, so the unit is tried first and the last line is
  // left with locations.
  if (Post_isUnitTarget(target)) {
    return (await fetchUnit(createLogger("Post_targetName"), target.unit))?.name;
  }
  return I18N_slug((await IDB_locationRead(target.location))?.name);
}

/** Opens the page on which the target's posts are. A location has none. */
export function Post_routeToTarget(target: PostTarget, backAction?: BackAction): void {
  // What remains beside the unit, such as a workflow, goes along as the query of the unit's page.
  const { unit, ...query } = target;
  if (Post_isUnitTarget(target)) Rout_toUnitContent(unit!, query, backAction);
  else if (!Post_isLocationTarget(target)) Rout_toProcedureContent(target.procedure, backAction);
}
