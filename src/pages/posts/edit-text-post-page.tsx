/*
 * Lets the person change the text of an existing post. The post is loaded on mount and its target
 * and text fill the form; submitting stores the new text and then opens the post.
 */
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { PromiseState_useOnMount } from "../../app-core/ui/promise-state.tsx";
import { Post_fetchPosts } from "../../domain/posts/fetch-posts.ts";
import { Post_editTextPost } from "../../domain/posts/text-posts.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Post_TextPostForm } from "./parts/text-post-form.tsx";
import { TextPostPage, useOpenWrittenPost } from "./parts/text-post-page.tsx";

export function Post_TextPostFormEdit({ params }: RoutedPage) {
  const postId = params.postId!;
  const openPost = useOpenWrittenPost();
  const post = PromiseState_useOnMount(Base_commonDeps(), async () => {
    const [found] = await Post_fetchPosts([postId]);
    // Thrown inside the loader, so it becomes the state's failure and the form does not appear
    // with an empty text.
    if (!found) throw new Error("The post to edit cannot be found");
    return found;
  });
  const submit = async (text: string) => {
    await Post_editTextPost(postId, text);
    // Comes after the edit, so a refused edit rejects submit and the person stays on the form.
    await openPost(postId);
  };
  return (
    <TextPostPage title={I18N_pickCurrent({ enGB: "Edit Post" })}>
      {post.render(({ target, text }) => (
        <Post_TextPostForm target={target} initialText={text ?? ""} onSubmit={submit} />
      ))}
    </TextPostPage>
  );
}
