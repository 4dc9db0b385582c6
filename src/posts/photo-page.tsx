/*
 * Wraps a `notBuilt` result of the "search" kind with `missingPage`.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Post_PhotoPage = missingPage(notBuilt("Post_PhotoPage", "search"));
