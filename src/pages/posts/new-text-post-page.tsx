/*
 * Lets the person write a new text post for the target named in the query. Submitting stores the
 * post, opens it, and arranges that going back leads to the target's page instead of this form.
 */
import { useState } from "react";
import { Post_routeToTarget } from "../../domain/posts/target.ts";
import { Post_targetFromQuery } from "../../domain/posts/target-fields.ts";
import { Post_createTextPost } from "../../domain/posts/text-posts.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Rout_getBackAction, Rout_setBackAction } from "../../router/back-action.ts";
import { Post_isLocationTarget } from "../../router/post-targets.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Post_TextPostForm } from "./parts/text-post-form.tsx";
import { TextPostPage, useOpenWrittenPost } from "./parts/text-post-page.tsx";

export function Post_TextPostFormNew({ location }: RoutedPage) {
  const target = Post_targetFromQuery(location.query);
  const openPost = useOpenWrittenPost();
  // React calls this initializer on the first render alone, so the back action is kept as it was
  // before openPost and can be handed on to the target's page.
  const [backFromTarget] = useState(Rout_getBackAction);
  const submit = async (text: string) => {
    const post = await Post_createTextPost(target, text);
    // Without a stored post there is no id to open; throwing makes submit reject.
    if (!post) throw new Error("The post could not be stored");
    await openPost(post.id, () => {
      if (Post_isLocationTarget(target)) return; // has no page to lead back to
      Rout_setBackAction(() => Post_routeToTarget(target, backFromTarget));
    });
  };
  return (
    <TextPostPage title={I18N_pickCurrent({ enGB: "New Post" })}>
      <Post_TextPostForm target={target} initialText="" onSubmit={submit} />
    </TextPostPage>
  );
}
