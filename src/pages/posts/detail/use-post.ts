/*
 * Loads a post and its surroundings for the detail page and keeps them in one promise state. The
 * first load goes through loadPost, which gathers the post, its target name and the rows around a
 * report. After a sync the hook fetches just the post and its flow report and merges them into
 * what is shown, so the page does not fall back to loading.
 */
import { useEffect } from "react";
import type { GuardDeps } from "../../../app-core/error/try-render.tsx";
import { PromiseState_useState } from "../../../app-core/ui/promise-state.tsx";
import { simpleError } from "../../../base/log/crash-report.ts";
import { createLogger } from "../../../base/log/create-logger.ts";
import { Post_fetchPosts } from "../../../domain/posts/fetch-posts.ts";
import type { PostView } from "../../../domain/posts/post-view.ts";
import { Post_findReportPost } from "../../../domain/posts/report-post.ts";
import { Post_targetName } from "../../../domain/posts/target.ts";
import { fetchUnit } from "../../../domain/workflows/units.ts";
import { flowReports } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import type { Post } from "../../../storage/rows/post.ts";
import type { Unit } from "../../../storage/rows/unit.ts";
import { useAfterSync } from "./use-after-sync.ts";

/** A post with what its page shows around it. */
export type ShownPost = {
  post: PostView;
  targetName: string | undefined;
  /** This and the next two are for the post of a report, and only there if the device has them. */
  flowReport: FlowReport | undefined;
  subjectUnit: Unit | null;
  parentPost: Post | null;
};

/** Loads a post, and again after each sync. Null when neither the device nor the server has it. */
export function usePost(deps: GuardDeps, postId: string) {
  const shown = PromiseState_useState<ShownPost | null>(deps);
  const load = () => {
    shown.trigger(() => loadPost(postId)).catch(() => {}); // reported, and shown
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(load, []);
  useAfterSync(() => {
    // A load that failed left no value to merge into, so the whole load runs again.
    if (shown.getState().status === "rejected") return load();
    const refresh = async () => {
      const post = await fetchPost(postId);
      // A post that is no longer found leaves the page as it was.
      if (!post) return;
      const flowReport = await findFlowReport(post);
      // targetName, subjectUnit and parentPost are carried over from the load before; a sync does
      // not look them up again.
      await shown.update((last) => last && { ...last, post, flowReport });
    };
    refresh().catch(simpleError); // what is shown stays
  });
  return shown;
}

async function loadPost(postId: string): Promise<ShownPost | null> {
  const post = await fetchPost(postId);
  if (!post) return null;
  const logger = createLogger("Post_DetailPage.componentDidMount");
  const isReport = post.contentType === "report";
  const { unit } = post.target;
  const { reportParentClientId } = post;
  // The lookups run side by side, and one that rejects fails the load. A unit of 0 is still looked
  // up, since just null and undefined are skipped.
  const [targetName, flowReport, subjectUnit, parentPost] = await Promise.all([
    Post_targetName(post),
    findFlowReport(post),
    isReport && unit != null ? fetchUnit(logger, unit) : null,
    isReport && reportParentClientId ? Post_findReportPost(logger, reportParentClientId) : null,
  ]);
  return { post, targetName, flowReport, subjectUnit, parentPost };
}

async function fetchPost(postId: string): Promise<PostView | undefined> {
  // One id gives a list of at most one post to care about; an empty list leaves post undefined,
  // which loadPost turns into null.
  const [post] = await Post_fetchPosts([postId], { includeInProgress: true });
  return post;
}

async function findFlowReport({ contentType, reportClientId }: PostView): Promise<FlowReport | undefined> {
  return contentType === "report" && reportClientId ? flowReports().get(reportClientId) : undefined;
}
