import type { DoneReport } from "../../storage/rows/done-report.ts";
import type { FlowReport } from "../../storage/rows/flow-report.ts";
import type { OpenReport } from "../../storage/rows/open-report.ts";
import type { ScheduledInstance } from "../../storage/rows/scheduled-instance.ts";

type Share = { isOwn: boolean; team: number | null | undefined };

/** What was done or begun for each instance, by its id. */
export type WorkByInstance = ReadonlyMap<string, readonly Share[]>;

type StartedWork = {
  userId: number | undefined;
  doneReports: readonly Pick<DoneReport, "scheduledInstance" | "author" | "teamDoneFor">[];
  /** The visit in progress. */
  openReport?: Pick<OpenReport, "scheduledInstance" | "teamDoneFor"> | null;
  openFlowReports?: readonly Pick<FlowReport, "scheduledInstance" | "createdBy" | "teamDoneFor">[];
};

/** Counts once for all instances. */
export function Todo_workByInstance(work: StartedWork): WorkByInstance {
  const { userId, doneReports, openReport, openFlowReports = [] } = work;
  const shares = new Map<string, Share[]>();
  const add = (instance: string | null | undefined, share: Share) => {
    if (instance == null) return;
    const known = shares.get(instance);
    if (known) known.push(share);
    else shares.set(instance, [share]);
  };
  for (const { scheduledInstance, author, teamDoneFor } of doneReports) {
    add(scheduledInstance, { isOwn: author === userId, team: teamDoneFor });
  }
  for (const { scheduledInstance, createdBy, teamDoneFor } of openFlowReports) {
    add(scheduledInstance?.id, { isOwn: createdBy === userId, team: teamDoneFor });
  }
  if (openReport) add(openReport.scheduledInstance, { isOwn: true, team: openReport.teamDoneFor });
  return shares;
}

/**
 * How many times the work is still to be done: by that team, if one is given. What everybody has to do for
 * themselves is not done when a colleague has done it. Below 0 when more was done than was asked for.
 */
export function Todo_remainingOccurrences(
  { id, occurrences, oncePer }: Pick<ScheduledInstance, "id" | "occurrences" | "oncePer">,
  work: WorkByInstance,
  teamId?: number | null,
): number {
  const counts = ({ isOwn, team }: Share) =>
    (teamId == null || team === teamId) && (oncePer !== "oncePerUser" || isOwn);
  return (occurrences ?? 1) - (work.get(id)?.filter(counts).length ?? 0);
}

/** The instance as this person's teams have to do it: once for each of them, if every team has its own share. */
export function sharesOf(
  instance: ScheduledInstance,
  work: WorkByInstance,
  teamIds: readonly number[],
): { instance: ScheduledInstance; remaining: number }[] {
  if (instance.oncePer !== "oncePerTeam") {
    return [{ instance, remaining: Todo_remainingOccurrences(instance, work) }];
  }
  return instance.teams
    .filter(({ id }) => teamIds.includes(id))
    .map((team) => ({
      instance: { ...instance, teams: [team] },
      remaining: Todo_remainingOccurrences(instance, work, team.id),
    }));
}
