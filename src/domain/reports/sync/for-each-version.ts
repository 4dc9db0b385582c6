import { Util_taskQueue } from "../../../base/util/async.ts";
import { Util_groupBy } from "../../../base/util/collections.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import type { SyncRun } from "./run.ts";

/** Browsers open only a few connections to a server: what people do must get through beside versions that hang. */
const mostAtOnce = 3;

/** Does the work once for each version of a workflow that the reports run, and side by side. */
export async function forEachVersion(
  { session }: SyncRun,
  reports: readonly FlowReport[],
  work: (workflow: FlowReport["workflow"], reportIds: string[]) => Promise<unknown>,
): Promise<void> {
  const byVersion = Util_groupBy(reports, ({ workflow: { id, version } }) => `${id} ${version}`);
  const inPlace = Util_taskQueue(mostAtOnce);
  const works = [...byVersion.values()].map((group) =>
    inPlace(async () => {
      session.check();
      const ids = group.map(({ id }) => id);
      await work(group[0]!.workflow, ids);
    }),
  );
  await Promise.all(works);
}
