/*
 * Turns the files in an answer into pictures and videos. Both exported functions get addresses
 * from the report through addressOf, and pass on null where there is none, so what they call has
 * to cope with a missing address.
 */
import { Fragment } from "react";
import { AppCore_CapturedPhoto, AppCore_CapturedVideo } from "../../app-core/media/captured-file.tsx";
import { AppCore_withFileImageOrFallback } from "../../app-core/media/file-image.tsx";
import { Flow_fileIdOfName } from "../../engine/answer-files.ts";
import type { ExtensibleFile } from "../../engine/answer-model.ts";
import type { Viewing } from "./viewing.ts";

/**
 * The key sits on a Fragment because callers map over a list of files and React needs it on the
 * outermost element.
 */
export function photo(file: string, { deps, report }: Viewing) {
  return (
    <Fragment key={file}>
      {AppCore_withFileImageOrFallback(deps, addressOf(file, report), (address) => (
        <img className="Rpts_View_photo Shared__paper" src={address} alt="" />
      ))}
    </Fragment>
  );
}

/** A video, or a photo with what was drawn on it. */
export function capturedFile(file: ExtensibleFile, { deps, report }: Viewing) {
  return file.type === "VideoFile" ? (
    <AppCore_CapturedVideo
      key={file.video}
      className="Rpts_View_video-preview"
      deps={deps}
      url={addressOf(file.video, report)}
    />
  ) : (
    <AppCore_CapturedPhoto
      key={file.photo}
      className="Rpts_View_annotated-image"
      deps={deps}
      url={addressOf(file.photo, report)}
      annotationUrl={addressOf(file.annotation, report)}
    />
  );
}

/** Answers hold the ids of files or their names; the server knows addresses by id. */
function addressOf(file: string | undefined, { photoUrls }: Viewing["report"]): string | null {
  // The text is tried as an id first, then as a name turned into an id. No file, such as a photo
  // without an annotation, gives null.
  return file ? (photoUrls[file] ?? photoUrls[Flow_fileIdOfName(file)] ?? null) : null;
}
