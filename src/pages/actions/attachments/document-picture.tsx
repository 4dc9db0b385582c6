/*
 * Shows a document as a button with a picture, and opens the document on a tap. Images and videos
 * get a thumbnail, other files the icon of their extension. Opening finds the file type first,
 * then fetches an address, and then hands both to the platform; if either is lacking, a message
 * tells the person.
 */
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { AppCore_withFileImage } from "../../../app-core/media/file-image.tsx";
import { AppCore_FileTypeIcon } from "../../../app-core/media/file-type-icon.tsx";
import { Plat_downloadAndOpenFile } from "../../../app-core/media/open-file.ts";
import { UI_showSnackbar } from "../../../app-core/ui/snackbar.tsx";
import { useOneRun } from "../../../app-core/use-one-run.ts";
import { isImageExtension, isVideoExtension } from "../../../base/files/file-types.ts";
import { Util_knownMimeType } from "../../../base/files/mime-types.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { fromHere } from "../../../router/from-here.ts";
import type { FileMeta } from "../../../storage/rows/file-meta.ts";
import { AppCore_fetchFileUrl } from "../../../sync/pictures/fetch-file-url.ts";
import { thumbnailOf } from "./thumbnail.ts";

type Props = { deps: CommonDeps; file: FileMeta };

/** A small picture of a document, or the icon of its type. A tap opens the document. */
export function DocumentPicture({ deps, file }: Props) {
  const tap = useOneRun(() => open(deps, file));
  return (
    <button type="button" className="Actn_Files_open" aria-label={file.fileName} onClick={tap}>
      {pictureOf(deps, file)}
    </button>
  );
}

function pictureOf(deps: CommonDeps, file: FileMeta) {
  const { extension } = file;
  if (!isImageExtension(extension) && !isVideoExtension(extension)) {
    return <AppCore_FileTypeIcon extension={extension} />;
  }
  // While the address is null, src is left out altogether, so the browser requests nothing.
  return AppCore_withFileImage(deps, thumbnailOf(file), (address) => (
    <img className="Actn_Files_photo" src={address ?? undefined} alt="" />
  ));
}

async function open(deps: CommonDeps, { extension, fetchUrl, fileName }: FileMeta): Promise<void> {
  // Has to come before the wait, as it keeps the place where the tap was made. Taken afterwards,
  // it would keep wherever the person had gone meanwhile.
  const goOn = fromHere();
  const mimeType = Util_knownMimeType(extension);
  if (!mimeType) deps.reportError(new Error("Invalid extension"), { extra: { extension } });
  // An unknown extension has been reported by now and skips the fetch, so it ends at the message
  // below, just as a missing address does.
  const address = mimeType && (await AppCore_fetchFileUrl(deps, fetchUrl));
  if (address) return Plat_downloadAndOpenFile(address, fileName, mimeType, { goOn });
  UI_showSnackbar(I18N_pick(deps.language, { enGB: "This file could not be opened." }));
}
