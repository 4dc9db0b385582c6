/*
 * Passes "plain" through `notBuilt` to `missingPage`, once, on import.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Post_TextPostFormNew = missingPage(notBuilt("Post_TextPostFormNew", "plain"));
