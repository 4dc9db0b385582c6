import type { ReactElement } from "react";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { UI_ActionButton } from "../../../app-core/ui/action-button.tsx";
import { UI_DeleteIcon, UI_EditIcon } from "../../../app-core/ui/action-icons.tsx";
import { UI_ActionModal } from "../../../app-core/ui/action-modal.tsx";
import { PromiseState_useState } from "../../../app-core/ui/promise-state.tsx";
import { useIsShown } from "../../../app-core/ui/use-is-shown.ts";
import type { PostView } from "../../../domain/posts/post-view.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { Rout_toEditTextPost } from "../../../router/routes/post.ts";
import { User_get } from "../../../session/user.ts";
import { deletePost } from "./write-comment.ts";

/** Whether the person may change or delete the post. Nobody may with a report's post: it follows its report. */
export function isOwnPost({ createdBy, contentType }: PostView): boolean {
  return !!createdBy && createdBy.userId === User_get()?.id && contentType !== "report";
}

type Props = { post: PostView; isOpen: boolean; onClose: () => void; goBack: () => void };

export function PostOptions({ post, isOpen, onClose, goBack }: Props) {
  const removal = PromiseState_useState<void>(Base_commonDeps());
  const isShown = useIsShown();
  const remove = () =>
    removal
      .trigger(() => deletePost(post.id))
      .then(() => isShown() && goBack())
      .catch(() => {}); // reported; the page stays

  const buttons: ReactElement[] = [
    <UI_ActionButton
      key="delete"
      icon={<UI_DeleteIcon />}
      label={I18N_pickCurrent({ enGB: "Delete post" })}
      isLoading={removal.isInProgress()}
      onClick={remove}
    />,
  ];
  if (post.contentType === "text") {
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
