import type { User } from "../../../base/store/session-records.ts";
import type { ScheduledInstanceView } from "../../../domain/todo/scheduled-instances.ts";
import { User_teamIds } from "../../../session/user.ts";
import type { Workflow } from "../../../storage/rows/workflow.ts";

/** The key names the team of work that each team does for itself: it stands in the list once for each. */
export function Todo_itemKey({ id, oncePer, teams }: ScheduledInstanceView): string {
  return oncePer === "oncePerTeam" ? `${id}-${teams[0]?.id}` : id;
}

export function Todo_scheduleTitle({
  description,
  workflow,
}: Pick<ScheduledInstanceView, "description" | "workflow">): string {
  if (description) return description;
  if (workflow) return workflow.name;
  throw new Error("No valid title for schedule");
}

type Item = { origin?: unknown; workflow: Pick<Workflow, "type"> | null };

export function Todo_itemIconType({ origin, workflow }: Item): Workflow["type"] {
  return origin ? "action" : workflow!.type;
}

/** The team for which the work is done, if that matters: the first one that the person is in. */
export function Todo_teamName(
  { oncePer, origin, teams }: Pick<ScheduledInstanceView, "oncePer" | "origin" | "teams">,
  user: User | null,
): string | undefined {
  if (oncePer !== "oncePerTeam" && !origin) return undefined;
  const own = User_teamIds({ user });
  return teams.find(({ id }) => own.includes(id))?.name;
}
