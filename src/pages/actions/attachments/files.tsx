/*
 * Draws files as tiles in up to two lists, one for documents and one for photos and videos. The
 * file records come in as props, and each goes into a Tile, which decides from the record's status
 * whether the picture, a placeholder or neither is shown. Section puts a heading above a list and
 * falls back to Actn_Files_noFiles when there are no tiles.
 */
import type { ReactNode } from "react";
import { classNames } from "../../../app-core/class-names.ts";
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { AppCore_CapturedPhoto, AppCore_CapturedVideo } from "../../../app-core/media/captured-file.tsx";
import { AppCore_formatBytes } from "../../../app-core/media/file-sizes.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import type { FileMeta } from "../../../storage/rows/file-meta.ts";
import { DocumentPicture } from "./document-picture.tsx";
import type { Attachments, PhotoOrVideo } from "./fetch-attachments.ts";
import { NotThereYet } from "./not-there-yet.tsx";
import { thumbnailOf } from "./thumbnail.ts";
import "./action-files.css";

type Deps = { deps: CommonDeps };

/** The documents, photos and videos that belong to a completed action. Each list shows only when it is given. */
export function Actn_Files({ deps, documents, media }: Deps & Partial<Attachments>) {
  // An empty list still counts as given: it keeps its heading and gets the text for no files.
  const { language } = deps;
  return (
    <div className="Actn_Files">
      {documents && (
        <Section heading={I18N_pick(language, { enGB: "Supporting documents" })} deps={deps}>
          {documents.map((file, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two answers may name the same file
            <Tile key={at} deps={deps} file={file}>
              <DocumentPicture deps={deps} file={file} />
            </Tile>
          ))}
        </Section>
      )}
      {media && (
        <Section heading={I18N_pick(language, { enGB: "Supporting media" })} deps={deps}>
          {media.map((item, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two answers may name the same file
            <Tile key={at} deps={deps} file={item.file}>
              {captured(deps, item)}
            </Tile>
          ))}
        </Section>
      )}
    </div>
  );
}

export function Actn_Files_noFiles({ deps }: Deps) {
  return (
    <p className="Actn_Files_noFiles">
      {I18N_pick(deps.language, { enGB: "There are currently no attachments" })}
    </p>
  );
}

/**
 * The mapped tiles are the sole child, so React passes the array itself and its length is the
 * number of files. With a second child beside them the length would be 2 even without files.
 */
function Section({ heading, deps, children }: Deps & { heading: string; children: ReactNode[] }) {
  return (
    <section>
      <h2 className="Actn_Files_heading">{heading}</h2>
      {children.length > 0 ? (
        <ul className="Actn_Files_list">{children}</ul>
      ) : (
        <Actn_Files_noFiles deps={deps} />
      )}
    </section>
  );
}

function Tile({ deps, file, children }: Deps & { file: FileMeta; children: ReactNode }) {
  const { status, fileName, fileSizeInBytes } = file;
  const isThere = status === "complete";
  // A file that the server does not know arrives from fetchAttachments as "started" with an empty
  // name, so it gets the placeholder and no size. A status outside these three leaves the picture
  // empty.
  const isComing = status === "started" || status === "processing";
  return (
    <li className={classNames("Actn_Files_file", !isThere && "Actn_Files_file-unavailable")}>
      <div className="Actn_Files_picture">
        {isThere && children}
        {isComing && <NotThereYet deps={deps} />}
      </div>
      <quelby-ellipsis>{fileName}</quelby-ellipsis>
      {fileName && <span className="Actn_Files_size">{AppCore_formatBytes(fileSizeInBytes)}</span>}
    </li>
  );
}

/**
 * A video gets its fetchUrl as it is, a photo and its annotation that of the thumbnail: "/f/7"
 * becomes "/f/7?thumbnail=true", and null stays null.
 */
function captured(deps: CommonDeps, { type, file, annotation }: PhotoOrVideo) {
  return type === "VideoFile" ? (
    <AppCore_CapturedVideo className="Actn_Files_video" deps={deps} url={file.fetchUrl} />
  ) : (
    <AppCore_CapturedPhoto
      className="Actn_Files_photo"
      deps={deps}
      url={thumbnailOf(file)}
      annotationUrl={annotation ? thumbnailOf(annotation) : null}
    />
  );
}
