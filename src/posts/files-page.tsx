/*
 * Builds its page once, on import, from `notBuilt` with "search".
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Post_FilesPage = missingPage(notBuilt("Post_FilesPage", "search"));
