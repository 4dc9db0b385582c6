import type { Logger } from "../base/log/logger.ts";
import { notBuilt } from "../base/not-built.ts";
import type { Post } from "../storage/rows/post.ts";

/** What a report's post and its entry among the finished work are written from. */
export type ReportPostInput = {
  postId?: string;
  reportClientId: string;
  title?: string | null;
  origin?: number | null;
  locationId?: number | null;
  procedure?: { id: number } | null;
  workflow?: { id: number; name: string } | null;
  startDate: Date;
  endDate?: Date;
  scheduledInstance?: {
    id: string;
    dueDate?: Date | null;
    showOverdue?: boolean | null;
    description?: string | null;
  } | null;
  teamDoneFor?: number | null;
  stepsCompleted?: number;
  reportStatusId?: number | null;
  subjectUnitId?: number | null;
  reportParentClientId?: string | null;
  inProgress?: boolean;
};

/** Never fails: a post that cannot be stored is reported, and there is none. */
export function Post_saveReportPost(_logger: Logger, _input: ReportPostInput): Promise<Post | null> {
  return notBuilt("Post_saveReportPost", Promise.resolve(null))();
}

export function Post_findReportPost(_logger: Logger, _reportClientId: string): Promise<Post | null> {
  return notBuilt("Post_findReportPost", Promise.resolve(null))();
}
