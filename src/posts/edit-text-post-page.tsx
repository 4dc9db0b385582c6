/*
 * Wraps a `notBuilt` result of the "plain" kind with `missingPage`.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Post_TextPostFormEdit = missingPage(notBuilt("Post_TextPostFormEdit", "plain"));
