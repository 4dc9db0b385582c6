import type { FileMeta } from "../../../storage/rows/file-meta.ts";

/** A small picture of the file: enough for a tile, and light on a slow line. */
export const thumbnailOf = ({ fetchUrl }: FileMeta): string | null =>
  fetchUrl && `${fetchUrl}?thumbnail=true`;
