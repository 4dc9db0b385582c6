/*
 * Fills the top bar of a post page from a ShownPost: the author as profile and header, the time
 * and target as subheader.
 */
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__page__TopBarProfileTitle } from "../../../app-core/page/top-bar-profile-title.tsx";
import { Post_deletedUserName } from "../comments/wording.ts";
import type { ShownPost } from "./use-post.ts";

/** Who wrote the post, when, and to whom. */
export function PostTitle({ post: { createdBy, createdAt }, targetName }: ShownPost) {
  const deps = Base_commonDeps();
  const { language, locale } = deps;
  // Without an author the header falls back to the wording for deleted users, and a missing or
  // empty targetName drops the bullet too.
  return (
    <AppCore__page__TopBarProfileTitle
      deps={deps}
      profile={createdBy}
      header={createdBy?.name ?? Post_deletedUserName(language)}
      subheader={
        <>
          <quelby-relative-time time={createdAt.toISOString()} lang={language} locale={locale} />
          {targetName && ` • ${targetName}`}
        </>
      }
    />
  );
}
