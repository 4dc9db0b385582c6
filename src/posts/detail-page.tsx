/*
 * Builds its page once, on import, from `notBuilt` with "plain".
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Post_DetailPage = missingPage(notBuilt("Post_DetailPage", "plain"));
