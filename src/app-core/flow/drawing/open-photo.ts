import { AppCore_fetchFileUrl } from "../../../sync/pictures/fetch-file-url.ts";
import type { CommonDeps } from "../../common-deps.ts";
import { type Drawing, readDrawing } from "./drawing.ts";

type Deps = Pick<CommonDeps, "httpClient" | "reportError">;

export type OpenedPhoto = { address: string; drawing: Drawing };

/** Loads a photo and what was drawn on it. Fails unless both are whole: what people save replaces the old drawing. */
export async function openPhoto(
  deps: Deps,
  photoUrl: string,
  annotationUrl: string | null,
): Promise<OpenedPhoto> {
  const address = (await AppCore_fetchFileUrl(deps, photoUrl)) ?? photoUrl;
  const { naturalWidth: width, naturalHeight: height } = await loadImage(address);
  const empty = { width, height, ground: null, strokes: [] };
  if (annotationUrl === null) return { address, drawing: empty };

  const svg = await loadText((await AppCore_fetchFileUrl(deps, annotationUrl)) ?? annotationUrl);
  const drawing = readDrawing(svg);
  if (drawing) return { address, drawing };
  // A drawing that was made elsewhere is shown as a picture: no script in it runs.
  const ground = `data:image/svg+xml,${encodeURIComponent(svg)}`;
  await loadImage(ground);
  return { address, drawing: { ...empty, ground } };
}

async function loadImage(address: string): Promise<HTMLImageElement> {
  const image = new Image();
  image.src = address;
  await image.decode();
  return image;
}

async function loadText(address: string): Promise<string> {
  const answer = await fetch(address);
  if (!answer.ok) throw new Error(`The drawing cannot be loaded: ${answer.status}`);
  return answer.text();
}
