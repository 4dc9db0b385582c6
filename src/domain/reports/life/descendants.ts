import { flowReports } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";

/**
 * The sub-tasks below a report, at any depth, each after the one it was started from. They are found by their parent
 * links, whatever their dates. For transactions, too.
 */
export async function descendantsOf({
  id,
  progenitorClientId,
}: Pick<FlowReport, "id" | "progenitorClientId">): Promise<FlowReport[]> {
  const inTree = await flowReports()
    .where({ progenitorClientId: progenitorClientId ?? id })
    .sortBy("startDate");
  const below = (parentId: string): FlowReport[] =>
    inTree
      .filter(({ parentClientId }) => parentClientId === parentId)
      .flatMap((report) => [report, ...below(report.id)]);
  return below(id);
}
