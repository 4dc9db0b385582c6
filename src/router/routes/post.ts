/*
 * Opens the pages for reading, writing and editing posts and for adding photos, files and videos.
 * An existing post is named by its id in the path, whereas a page for something new gets its
 * target as a query. Targets pass through asQuery first.
 */
import { type BackAction, Rout_setBackAction } from "../back-action.ts";
import { type Query, Rout_push, Rout_replace } from "../navigate.ts";
import type { PageTable } from "../page-names.ts";
import { Rout_fill } from "../pattern.ts";
import type { PostTarget } from "../post-targets.ts";
import { Rout_route } from "../route.ts";

const newText = "/post/text/new";
const editText = "/post/text/edit/:postId";
const photos = "/post/photos";
const files = "/post/files";
const videos = "/post/videos";
/**
 * Covers "/post/photos" as well, with "photos" as postId, which is why postRoutes lists it after
 * the fixed addresses.
 */
const post = "/post/:postId";

export function postRoutes(pages: PageTable) {
  return [
    Rout_route(newText, pages.Post_TextPostFormNew),
    Rout_route(editText, pages.Post_TextPostFormEdit),
    Rout_route(photos, pages.Post_PhotoPage),
    Rout_route(files, pages.Post_FilesPage),
    Rout_route(videos, pages.Post_VideosPage),
    Rout_route(post, pages.Post_DetailPage),
  ];
}

export function Rout_toPost(postId: string | number, backAction?: BackAction, query?: Query | null): void {
  // The back action is handed on before the page changes, even when it is undefined.
  Rout_setBackAction(backAction);
  Rout_push(Rout_fill(post, { postId }), query);
}

export function Rout_replacePost(postId: string | number): void {
  Rout_replace(Rout_fill(post, { postId }));
}

export function Rout_toNewTextPost(target: PostTarget): void {
  Rout_push(newText, asQuery(target));
}

export function Rout_toEditTextPost(postId: string | number): void {
  Rout_push(Rout_fill(editText, { postId }));
}

export function Rout_toPostPhotos(target: PostTarget): void {
  Rout_push(photos, asQuery(target));
}

export function Rout_toPostFiles(target: PostTarget): void {
  Rout_push(files, asQuery(target));
}

export function Rout_toPostVideos(target: PostTarget): void {
  Rout_push(videos, asQuery(target));
}

/**
 * Copies just these four ids, so other fields of the object stay out of the address.
 * Rout_withQuery then drops null and undefined but keeps 0: { unit: 0, location: 3 } becomes
 * "?unit=0&location=3".
 */
function asQuery({ unit, location, workflow, procedure }: PostTarget): Query {
  return { unit, location, workflow, procedure };
}
