import type { CommentContent } from "../../shared/comment-editor/comment-content.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";

/** `sentAs` is the id under which the server may have taken it already: its answer was lost. */
export type CommentDraft = { text: CommentContent; sentAs?: string };

const drafts = () => DB_lookup("commentDrafts");

/** What the person has begun to write on this post, or in place of this comment. */
export async function Post_readDraft(id: string): Promise<CommentDraft | undefined> {
  return (await drafts().get())?.[id] as CommentDraft | undefined;
}

export function Post_keepDraft(id: string, draft: CommentDraft): Promise<void> {
  return drafts().change((kept) => ({ ...kept, [id]: draft }));
}

/** Leaves what the person has written since a comment was sent as `sentAs`. */
export function Post_forgetDraft(id: string, sentAs?: string): Promise<void> {
  return drafts().change(({ [id]: draft, ...others } = {}) =>
    draft && draft.sentAs !== sentAs ? { ...others, [id]: draft } : others,
  );
}
