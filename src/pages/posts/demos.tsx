/*
 * Maps demo names to functions that render the comment box and the comment counter with fixed
 * data. Nothing is sent: submitting in the box just sleeps for a moment.
 */
import type { Demos } from "../../app-core/demo.tsx";
import { Util_sleep } from "../../base/util/async.ts";
import { Util_second } from "../../base/util/time.ts";
import { Post_CommentAdd } from "./comments/comment-add.tsx";
import { Post_CommentCount } from "./comments/comment-count.tsx";

export const postDemos: Demos = {
  "create-comment": () => <Post_CommentAdd users={[]} onSubmit={() => Util_sleep(Util_second)} />,
  "psts-comment-count": () => (
    <>
      <Post_CommentCount commentCount={0} />
      <Post_CommentCount commentCount={1} />
      <Post_CommentCount commentCount={128} />
    </>
  ),
};
