/*
 * Renders the pictures and videos among a report's answers. Each file goes through addressOf,
 * which looks for its address in the report's photoUrls, and the address then goes to a media
 * helper that hands the renderer what to show. The file's own id or name serves as the React key.
 */
import { Fragment } from "react";
import { AppCore_withFileImage, AppCore_withFileImageOrFallback } from "../../app-core/media/file-image.tsx";
import { Flow_fileIdOfName } from "../../engine/answer-files.ts";
import type { ExtensibleFile } from "../../engine/answer-model.ts";
import type { Viewing } from "./viewing.ts";

export function photo(file: string, { deps, report }: Viewing) {
  return (
    <Fragment key={file}>
      {AppCore_withFileImageOrFallback(deps, addressOf(file, report), (address) => (
        <img className="Rpts_View_photo" src={address} alt="" />
      ))}
    </Fragment>
  );
}

/** A video, or a photo with what was drawn on it. */
export function capturedFile(file: ExtensibleFile, { deps, report }: Viewing) {
  // A video without an address shows the fallback picture instead of an empty player.
  if (file.type === "VideoFile") {
    return (
      <Fragment key={file.video}>
        {AppCore_withFileImage(deps, addressOf(file.video, report), (address) =>
          address ? (
            // biome-ignore lint/a11y/useMediaCaption: people film these on site
            <video className="Rpts_View_video-preview" src={address} controls preload="auto" playsInline />
          ) : (
            <img className="Rpts_View_photo" src={deps.getImage("quelby-fallback-icon")} alt="" />
          ),
        )}
      </Fragment>
    );
  }
  // Two lookups are nested: the photo's address, with a fallback, and inside it the drawing's. A
  // null drawing becomes undefined, so the photo is shown without one.
  return (
    <Fragment key={file.photo}>
      {AppCore_withFileImageOrFallback(deps, addressOf(file.photo, report), (address) =>
        AppCore_withFileImage(deps, addressOf(file.annotation, report), (annotation) => (
          <quelby-annotated-image
            className="Rpts_View_annotated-image"
            src={address}
            annotation={annotation ?? undefined}
          />
        )),
      )}
    </Fragment>
  );
}

/** Answers hold the ids of files or their names; the server knows addresses by id. */
function addressOf(file: string | undefined, { photoUrls }: Viewing["report"]): string | null {
  // Tries the text as an id first, then the id that its name yields. No file, or no address under
  // either, gives null.
  return file ? (photoUrls[file] ?? photoUrls[Flow_fileIdOfName(file)] ?? null) : null;
}
