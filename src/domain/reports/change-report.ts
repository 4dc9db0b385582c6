import { DB_handle, flowReports, posts, units } from "../../storage/main-db/main-db.ts";
import { Post_setReportPostTitle, Post_setReportPostUnit } from "../posts/report-post.ts";

export async function saveTitle(reportId: string, title: string | null): Promise<void> {
  await DB_handle().transaction("rw", [flowReports(), posts()], async () => {
    await flowReports().update(reportId, { title });
    await Post_setReportPostTitle(reportId, title ?? undefined);
  });
}

/** Sets the unit that the report is about. */
export async function saveUnitSubject(reportId: string, unitId: number): Promise<void> {
  await DB_handle().transaction("rw", [flowReports(), posts(), units()], async () => {
    const unit = await units().get(unitId);
    await flowReports().update(reportId, { subjectUnitId: unitId, subjectUnitData: unit?.data ?? {} });
    await Post_setReportPostUnit(reportId, unitId);
  });
}

/** The next sync sends the invitations. A report that its person fills in alone takes none. */
export async function Flow_addInvitedCollaborators(reportId: string, userIds: number[]): Promise<void> {
  await flowReports()
    .where({ id: reportId })
    .modify(({ collaborators }) => {
      collaborators?.invited.push(...userIds);
    });
}
