/*
 * Lists an answer's files with their icon, name and size, and opens one when it is pressed. The
 * details of all files come from one request; `AppCore_withFileImage` then supplies the address
 * with which `fileRow` draws the row. That address decides whether the row can be pressed.
 */
import type { CommonDeps } from "../../app-core/common-deps.ts";
import { AppCore_withFileImage } from "../../app-core/media/file-image.tsx";
import { UI_formatFileSize } from "../../app-core/media/file-sizes.ts";
import { AppCore_FileTypeIcon } from "../../app-core/media/file-type-icon.tsx";
import { Plat_downloadAndOpenFile } from "../../app-core/media/open-file.ts";
import { PromiseState_useOnMount } from "../../app-core/ui/promise-state.tsx";
import { Util_mimeTypeFromExtension } from "../../base/files/mime-types.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import type { FileMeta } from "../../storage/rows/file-meta.ts";

/** Lists the files of an answer. Pressing one opens it. */
export function AnswerFiles({ deps, fileIds }: { deps: CommonDeps; fileIds: string[] }) {
  // One bulk request for the whole list, so no row loads its own details.
  const loaded = PromiseState_useOnMount(deps, () => deps.httpClient.getFileMetaBulk({ fileIds }));
  return (
    <div className="Rpts_Files">
      {loaded.render(({ fileMeta }) =>
        fileMeta.map((file) => (
          <div key={file.fileId} className="Rpts_Files_file">
            {AppCore_withFileImage(deps, file.fetchUrl, (address) => fileRow(file, address))}
          </div>
        )),
      )}
    </div>
  );
}

/** A file has no address, and cannot be opened, while the server is still processing it. */
function fileRow({ fileName, extension, fileSizeInBytes }: FileMeta, address: string | null) {
  // The check repeats what `disabled` ensures, and also narrows the type, so that the download
  // gets a string. The file's type is worked out from its extension.
  const open = () =>
    address && Plat_downloadAndOpenFile(address, fileName, Util_mimeTypeFromExtension(extension));
  // Without an address the size gives way to a text saying that the file isn't available yet,
  // which tells why the button is disabled.
  return (
    <button type="button" className="Rpts_Files_content" disabled={!address} onClick={open}>
      <AppCore_FileTypeIcon extension={extension} />
      <span>
        <quelby-ellipsis>{fileName}</quelby-ellipsis>
        <span className="Rpts_Files_size">
          {address ? UI_formatFileSize(fileSizeInBytes) : I18N_pickCurrent({ enGB: "Not available yet" })}
        </span>
      </span>
    </button>
  );
}
