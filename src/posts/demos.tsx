/*
 * Maps two demo names to `notBuilt` results that share the `onItsWay` value.
 */
import { type Demos, onItsWay } from "../app-core/demo.tsx";
import { notBuilt } from "../base/not-built.ts";

export const postDemos: Demos = {
  "create-comment": notBuilt("Post_CommentAdd", onItsWay),
  "psts-comment-count": notBuilt("Post_CommentCount", onItsWay),
};
