/*
 * Offers the author of a post what can be done with it: delete, and for texts also edit. The page
 * asks `isOwnPost` before it mounts `PostOptions`, which does not check again. Deleting asks first
 * and leads back afterwards.
 */
import type { ReactElement } from "react";
import { UI_ActionButton } from "../../../app-core/ui/action-button.tsx";
import { UI_DeleteIcon, UI_EditIcon } from "../../../app-core/ui/action-icons.tsx";
import { UI_ActionModal } from "../../../app-core/ui/action-modal.tsx";
import { askToDelete } from "../../../app-core/ui/ask-first.tsx";
import { useIsShown } from "../../../app-core/ui/use-is-shown.ts";
import { deletePost } from "../../../domain/posts/delete-post.ts";
import type { PostView } from "../../../domain/posts/post-view.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { Rout_toEditTextPost } from "../../../router/routes/post.ts";
import { User_get } from "../../../session/user.ts";

/** Whether the person may change or delete the post. Nobody may with a report's post: it follows its report. */
export function isOwnPost({ createdBy, contentType }: PostView): boolean {
  // A post without an author belongs to nobody. The `!!` also keeps the result a boolean, where
  // `createdBy` itself could come out as null or undefined.
  return !!createdBy && createdBy.userId === User_get()?.id && contentType !== "report";
}

type Props = { post: PostView; isOpen: boolean; onClose: () => void; goBack: () => void };

export function PostOptions({ post, isOpen, onClose, goBack }: Props) {
  const isShown = useIsShown();
  const remove = async () => {
    await deletePost(post.id);
    // The person may have left while the post was being deleted; going back then would take them
    // away from another page. If the deletion throws, this is not reached.
    if (isShown()) goBack();
  };

  const buttons: ReactElement[] = [
    <UI_ActionButton
      key="delete"
      icon={<UI_DeleteIcon />}
      label={I18N_pickCurrent({ enGB: "Delete post" })}
      onClick={() => {
        // Closed first, so that the question does not compete with the open modal.
        onClose();
        askToDelete(
          I18N_pickCurrent({ enGB: "Delete post?" }),
          I18N_pickCurrent({ enGB: "Are you sure you want to delete this post? It cannot be restored." }),
          remove,
        );
      }}
    />,
  ];
  if (post.contentType === "text") {
    // Put in front: a text offers edit, then delete, and other posts only delete.
    buttons.unshift(
      <UI_ActionButton
        key="edit"
        icon={<UI_EditIcon />}
        label={I18N_pickCurrent({ enGB: "Edit post" })}
        onClick={() => Rout_toEditTextPost(post.id)}
      />,
    );
  }
  return <UI_ActionModal isOpen={isOpen} onClose={onClose} actionButtons={buttons} />;
}
