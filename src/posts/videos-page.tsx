/*
 * Hands `missingPage` a `notBuilt` result of the "search" kind.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Post_VideosPage = missingPage(notBuilt("Post_VideosPage", "search"));
