import { flowReports } from "../../storage/main-db/main-db.ts";

/**
 * Whether a report that was handed over to be sent is still being filled in: the app ended in the middle of Done. The
 * next Done hands it over as it is then.
 */
export async function Flow_isHeldBack(reportId: string): Promise<boolean> {
  const report = await flowReports().get(reportId);
  const root = await flowReports().get(report?.progenitorClientId ?? "");
  return report?.status === "open" || root?.status === "open";
}
